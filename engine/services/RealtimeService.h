// Playing together over the network: the connection, rooms with their players and properties, and
// messages that reach everybody in a room in one order.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Steps.h"
#include "engine/Value.h"

// Whole numbers travel with 32 bits and fractions as floats; both sides see which of the two it is.
using RealtimeProperties = std::map<std::string, Value>;

// The lobby shows the names as texts.
enum class RealtimeState {
    Disconnected,
    Connecting,
    Connected,  // idle: ready to join or create a room
    JoiningRoom,
    InRoom,
    LeavingRoom,
    Disconnecting
};

enum class DisconnectCause { ByClient, ServerNotFound, ConnectionLost, Refused };

struct RealtimeRegion {
    std::string Code;
    int Ping = 0;  // milliseconds there and back
};

struct RealtimePlayer {
    int ActorNumber = 0;  // 1, 2, ... in the order of joining; a room gives none of them twice
    std::string UserId;
    RealtimeProperties CustomProperties;
    bool IsLocal = false;
};

struct RealtimeRoom {
    std::string Name;
    int MaxPlayers = 0;
    bool IsOpen = true, IsVisible = true;
    RealtimeProperties CustomProperties;
    std::vector<RealtimePlayer> Players;  // by actor number, the same on every client
    int MasterActor = 0;

    const RealtimePlayer* Find(int actor) const {
        for (const RealtimePlayer& player : Players)
            if (player.ActorNumber == actor) return &player;
        return nullptr;
    }
};

struct RealtimeRoomOptions {
    int MaxPlayers = 0;
    bool IsOpen = true, IsVisible = true;
    bool PublishUserId = false;  // to the other players
    RealtimeProperties CustomRoomProperties;
    std::vector<std::string> CustomRoomPropertiesForLobby;  // those that random joins can ask for
};

enum class EventReceivers { Others, All, MasterClient };

enum class EventCaching {
    DoNotCache,
    AddToRoomCache,        // later joiners get it too, as long as its sender is in the room
    AddToRoomCacheGlobal,  // ... as long as there is the room; only the master can do so
};

struct RaiseEventOptions {
    EventReceivers Receivers = EventReceivers::Others;
    EventCaching Caching = EventCaching::DoNotCache;
    int CacheKey = 0;  // whose event it is, so that RemoveCachedEvents finds it: a view's id
};

struct RealtimeEvent {
    int Code = 0;               // 1 to 199 are the game's, 200 to 255 belong to networked views
    int Sender = 0;             // the actor as the server knows it ...
    bool IsFromMaster = false;  // ... and whether it was the master when it sent this
    Value Content;
};

class RealtimeService;

// Everything is told in RealtimeService::Dispatch, never inside the call that asked for it.
class RealtimeListener {
public:
    virtual ~RealtimeListener();  // stops listening

    virtual void OnConnected() {}
    virtual void OnConnectedToMaster() {}  // also after leaving a room
    virtual void OnDisconnected(DisconnectCause) {}
    virtual void OnRegionListReceived(const std::vector<RealtimeRegion>&) {}
    virtual void OnCustomAuthenticationResponse(const RealtimeProperties&) {}
    virtual void OnCustomAuthenticationFailed(const std::string&) {}

    virtual void OnCreatedRoom() {}  // a full member already; OnJoinedRoom follows
    virtual void OnCreateRoomFailed(int, const std::string&) {}
    virtual void OnJoinedRoom() {}
    virtual void OnJoinRandomFailed(int, const std::string&) {}
    virtual void OnJoinRoomFailed(int, const std::string&) {}
    // The room is empty already, but who was master and the local actor can still be read. A lost
    // connection does not count as leaving.
    virtual void OnLeftRoom() {}

    // The list of players and the master are already the new ones.
    virtual void OnPlayerEnteredRoom(const RealtimePlayer&) {}
    virtual void OnPlayerLeftRoom(const RealtimePlayer&) {}
    virtual void OnMasterClientSwitched(const RealtimePlayer&) {}
    virtual void OnRoomPropertiesUpdate(const RealtimeProperties&) {}  // what has changed
    virtual void OnPlayerPropertiesUpdate(const RealtimePlayer&, const RealtimeProperties&) {}

    virtual void OnEvent(const RealtimeEvent&) {}
    virtual void OnObserved(int, const Value&) {}  // sender and content

private:
    friend class RealtimeService;
    RealtimeService* heard = nullptr;
};

// Calls that make no sense at the moment (a message outside a room) do nothing.
class RealtimeService {
public:
    static inline RealtimeService* Instance = nullptr;  // the program's start sets it

    virtual ~RealtimeService();

    // Listeners hear of everything in the order in which they were added. Whoever is removed while
    // something is told does not hear it any more.
    void AddListener(RealtimeListener* listener);
    void RemoveListener(RealtimeListener* listener);

    std::string ApplicationId;  // set before connecting; players of another one are never met

    // Clients meet only with the same version and region; "" leaves the region to the service.
    // Fine when already connected: who is idle hears OnConnectedToMaster again.
    virtual void Connect(std::string userId, std::string version, std::string region) = 0;
    virtual void Disconnect() = 0;
    virtual void RequestRegionList() = 0;
    virtual RealtimeState State() const = 0;
    virtual const std::string& Region() const = 0;
    virtual const std::string& UserId() const = 0;
    bool IsConnected() const {
        return State() > RealtimeState::Connecting && State() < RealtimeState::Disconnecting;
    }
    bool IsConnectedAndReady() const { return State() == RealtimeState::Connected || InRoom(); }

    // Joins an open, visible room of exactly this size that has room left and these properties.
    virtual void JoinRandomRoom(RealtimeProperties expected, int maxPlayers) = 0;
    virtual void JoinRoom(std::string name) = 0;
    // Without a name it may be a waiting one that is just like it: then only OnJoinedRoom comes.
    virtual void CreateRoom(std::string name, RealtimeRoomOptions options) = 0;
    virtual void LeaveRoom() = 0;

    virtual const RealtimeRoom& Room() const = 0;  // outside of one, an empty one
    virtual int LocalActor() const = 0;
    virtual bool IsMasterClient() const = 0;
    bool InRoom() const { return State() == RealtimeState::InRoom; }
    // What is asked for here shows in Room() once the server has decided, in one order with joins
    // and messages: who was let in before the room closed is told before it reads as closed. From
    // others than the master these two change nothing.
    virtual void SetRoomAccess(bool isOpen, bool isVisible) = 0;
    virtual void SetMasterClient(int actor) = 0;

    // Everybody is told of changed properties, the one who changed them too. They end with the
    // room.
    virtual void SetRoomProperties(RealtimeProperties changed) = 0;
    virtual void SetPlayerProperties(RealtimeProperties changed) = 0;

    // Reliable, and in one order for the whole room, also with properties, joins and leaves. `All`
    // comes back to the sender too.
    virtual void RaiseEvent(int code, Value content, RaiseEventOptions options = {}) = 0;
    virtual void RemoveCachedEvents(
        int cacheKey) = 0;  // one's own; the master also those of others
    // To the others as soon as it can be: may get lost, and never comes after a later one.
    virtual void SendObserved(Value content) = 0;

    // Messages wait in their order while what they speak of is being loaded.
    virtual void HoldMessages(bool isHolding) = 0;
    // Milliseconds, the same on every client; wraps round, so subtract as 32 bits.
    virtual int ServerTimestamp() const = 0;
    virtual void SendOutgoing() = 0;  // leaves the process now; else at the frame's end

    // Once a frame, before the game's steps: all that has come in is told now.
    virtual void Dispatch() = 0;

protected:
    template <class... Told, class... Args>
    void Tell(void (RealtimeListener::*moment)(Told...), const Args&... args) {
        std::vector<RealtimeListener*> present = listeners;
        for (RealtimeListener* listener : present)
            if (IsListening(listener))
                Guarded(nullptr, "a listener to the other players",
                        [&] { (listener->*moment)(args...); });
    }

private:
    bool IsListening(const RealtimeListener* listener) const;
    std::vector<RealtimeListener*> listeners;
};
