// Holds the rooms in which players meet, and passes their messages on in one order. It knows
// nothing of sockets: each client has a number, messages come in and go out.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "standins/relay/Bytes.h"
#include "standins/relay/Messages.h"

class Relay {
public:
    class Network {
    public:
        virtual void Send(int client, const std::string& message, bool isReliable) = 0;
        virtual void Cut(int client) = 0;  // Close is not called for it

    protected:
        ~Network() = default;
    };

    explicit Relay(Network& network) : network(network) {}

    void Open(int client);
    void Close(int client);
    // Whoever sends what cannot be read, or more than any game, is cut off; nobody else notices.
    void Receive(int client, std::string_view message, int serverTime);
    // Who of them has been without company for longest, in a room or not; nobody who plays with
    // others. A game that waited for somebody comes again.
    void CutIdlest(const std::vector<int>& among);
    bool IsEmpty() const { return clients.empty(); }

private:
    // A game sends some dozens of messages a second, and after a lost road all that has gathered.
    static constexpr int MostAtOnce = 10000;  // and one a millisecond

    struct Room;
    struct Client {
        int number = 0;
        std::string userId;
        std::string lobby;  // game version and region; "" before its hello
        std::shared_ptr<Room> room;
        uint64_t idleSince = 0;  // the order in which they came or were left alone
        int actor = 0;
        RealtimeProperties properties;
        int allowance = MostAtOnce;  // messages that it may send now
        uint32_t lastHeard = 0;
    };
    struct CachedEvent {
        int sender = 0, key = 0;
        bool isRooms = false;  // outlives its sender
        std::string message;
    };
    struct Room {
        std::string name, lobby;
        int maxPlayers = 0;
        bool isOpen = true, isVisible = true, hasPublicIds = false;
        RealtimeProperties properties;
        std::set<std::string> askable;  // properties that random joins can ask for
        std::vector<Client*> players;   // by actor
        int master = 0, lastActor = 0;
        std::vector<CachedEvent> cache;
        size_t cachedBytes = 0;
    };

    void CountMessage(Client& client);
    void Obey(Client& client, ByteReader& message);
    void Greet(Client& client, ByteReader& message);
    void Answer(Client& client, ByteReader& message);
    void JoinRandom(Client& client, ByteReader& message);
    void JoinByName(Client& client, ByteReader& message);
    void Create(Client& client, ByteReader& message);
    void LetGo(Client& client, ByteReader& message);
    void SetAccess(Client& client, ByteReader& message);
    void SetMaster(Client& client, ByteReader& message);
    void ChangeRoom(Client& client, ByteReader& message);
    void ChangePlayer(Client& client, ByteReader& message);
    void PassOn(Client& client, ByteReader& message);
    void Uncache(Client& client, ByteReader& message);
    void PassOnObserved(Client& client, ByteReader& message);

    std::shared_ptr<Room> FindRoom(const std::string& lobby, int maxPlayers,
                                   const RealtimeProperties& expected) const;
    void Enter(Client& client, const std::shared_ptr<Room>& room, bool isNew);
    void Leave(Client& client);
    void Cache(Room& room, CachedEvent event);
    template <class IsMeant>
    void Forget(Room& room, IsMeant&& isMeant);  // cached events

    void Send(const Client& client, const ByteWriter& message) {
        network.Send(client.number, message.bytes, true);
    }
    void Refuse(const Client& client, ToRelay wish, JoinFailure why);
    void Tell(const Room& room, const ByteWriter& message);  // everybody in it
    static bool IsMaster(const Client& client) {
        return client.room && client.room->master == client.actor;
    }
    static void Introduce(ByteWriter& message, const Room& room, const Client& player);
    static void Change(RealtimeProperties& properties, const RealtimeProperties& changed);

    Network& network;
    std::unordered_map<int, Client> clients;
    std::map<std::string, std::shared_ptr<Room>> rooms;  // by lobby and name
    int roomsMade = 0;
    uint64_t idlers = 0;
    int time = 0;  // of the message that is being read
};
