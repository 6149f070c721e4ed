// Holds the rooms in which players meet, and forwards their messages in the same order to everyone.
// It knows nothing about sockets: each client is just a number.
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
        virtual void CutOff(int client) = 0;  // needs no call to Close afterwards

    protected:
        ~Network() = default;
    };

    explicit Relay(Network& network) : network(network) {}

    void Open(int client);
    void Close(int client);
    // Disconnects clients that send unreadable messages, or more of them than any game would. Other
    // clients are not affected.
    void Receive(int client, std::string_view message, int serverTime);
    // Disconnects the client among these that has been alone for longest, in a room or not, but
    // never one that plays with others. A game that was waiting for a partner reconnects.
    void CutOffIdlest(const std::vector<int>& among);
    bool IsEmpty() const { return clients.empty(); }

private:
    // A game sends a few dozen messages per second. After a lost connection, it sends everything
    // that has piled up at once.
    static constexpr int MaxMessageBurst = 10000;  // refilled by one per millisecond

    struct Room;
    struct Client {
        int number = 0;
        std::string userId;
        std::string lobby;  // game version and region; "" before its hello
        std::shared_ptr<Room> room;
        uint64_t idleOrder = 0;  // order in which clients arrived or were left alone
        int actor = 0;
        RealtimeProperties properties;
        int allowance = MaxMessageBurst;  // messages that it may send now
        uint32_t lastMessageTime = 0;
    };
    struct CachedEvent {
        int sender = 0, key = 0;
        bool belongsToRoom = false;  // stays when its sender leaves
        std::string message;
    };
    struct Room {
        std::string name, lobby;
        int maxPlayers = 0;
        bool isOpen = true, isVisible = true, hasPublicIds = false;
        RealtimeProperties properties;
        std::set<std::string> filterable;  // properties that random joins can filter by
        std::vector<Client*> players;      // by actor number
        int master = 0, lastActor = 0;
        std::vector<CachedEvent> cache;
        size_t cachedBytes = 0;
    };

    void CountMessage(Client& client);
    void Execute(Client& client, ByteReader& message);
    void Greet(Client& client, ByteReader& message);
    void AnswerPing(Client& client, ByteReader& message);
    void JoinRandom(Client& client, ByteReader& message);
    void JoinByName(Client& client, ByteReader& message);
    void Create(Client& client, ByteReader& message);
    void HandleLeave(Client& client, ByteReader& message);
    void SetAccess(Client& client, ByteReader& message);
    void SetMaster(Client& client, ByteReader& message);
    void UpdateRoomProperties(Client& client, ByteReader& message);
    void UpdatePlayerProperties(Client& client, ByteReader& message);
    void ForwardEvent(Client& client, ByteReader& message);
    void Uncache(Client& client, ByteReader& message);
    void ForwardObserved(Client& client, ByteReader& message);

    std::shared_ptr<Room> FindRoom(const std::string& lobby, int maxPlayers,
                                   const RealtimeProperties& expected) const;
    void Enter(Client& client, const std::shared_ptr<Room>& room, bool isNew);
    void Leave(Client& client);
    void Cache(Room& room, CachedEvent event);
    template <class Predicate>
    void Forget(Room& room, Predicate&& matches);  // removes matching cached events

    void Send(const Client& client, const ByteWriter& message) {
        network.Send(client.number, message.bytes, true);
    }
    void Refuse(const Client& client, ToRelay request, JoinFailure reason);
    void Broadcast(const Room& room, const ByteWriter& message);  // to everyone in it
    static bool IsMaster(const Client& client) {
        return client.room && client.room->master == client.actor;
    }
    static void WritePlayer(ByteWriter& message, const Room& room, const Client& player);
    static void Change(RealtimeProperties& properties, const RealtimeProperties& changed);

    Network& network;
    std::unordered_map<int, Client> clients;
    std::map<std::string, std::shared_ptr<Room>> rooms;  // by lobby and name
    int roomsMade = 0;
    uint64_t lastIdleOrder = 0;
    int time = 0;  // of the message being processed
};
