// Multiplayer over the network: the connection, rooms with their players and properties, and
// messages that reach everyone in a room in the same order.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Steps.h"
#include "engine/Value.h"

// Integers are sent with 32 bits and fractions as floats; the receiver can tell them apart.
using RealtimeProperties = std::map<std::string, Value>;

// The lobby displays these names.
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
    int Ping = 0;  // round trip in milliseconds
};

struct RealtimePlayer {
    int ActorNumber = 0;  // 1, 2, ... in the order of joining; never reused within a room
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
    std::vector<std::string> CustomRoomPropertiesForLobby;  // those that random joins can filter by
};

enum class EventReceivers { Others, All, MasterClient };

enum class EventCaching {
    DoNotCache,
    AddToRoomCache,        // also sent to later joiners, as long as the sender is in the room
    AddToRoomCacheGlobal,  // sent to later joiners as long as the room exists; only for the master
};

struct RaiseEventOptions {
    EventReceivers Receivers = EventReceivers::Others;
    EventCaching Caching = EventCaching::DoNotCache;
    int CacheKey = 0;  // the id of the view it belongs to, for RemoveCachedEvents
};

struct RealtimeEvent {
    int Code = 0;               // 1 to 199 are the game's, 200 to 255 belong to networked views
    int Sender = 0;             // the actor number, as verified by the server
    bool IsFromMaster = false;  // whether the sender was the master when sending this
    Value Content;
};

class RealtimeService;

// All callbacks come from RealtimeService::Dispatch, never from within the call that caused them.
class RealtimeListener {
public:
    virtual ~RealtimeListener();  // stops listening

    virtual void OnConnected() {}
    virtual void OnConnectedToMaster() {}  // also after leaving a room
    virtual void OnDisconnected(DisconnectCause) {}
    virtual void OnRegionListReceived(const std::vector<RealtimeRegion>&) {}
    virtual void OnCustomAuthenticationResponse(const RealtimeProperties&) {}
    virtual void OnCustomAuthenticationFailed(const std::string&) {}

    virtual void OnCreatedRoom() {}  // already inside the room; OnJoinedRoom follows
    virtual void OnCreateRoomFailed(int, const std::string&) {}
    virtual void OnJoinedRoom() {}
    virtual void OnJoinRandomFailed(int, const std::string&) {}
    virtual void OnJoinRoomFailed(int, const std::string&) {}
    // The room is already empty, but its last master and the local actor can still be read. Not
    // called when the connection ends.
    virtual void OnLeftRoom() {}

    // The list of players and the master are already up to date.
    virtual void OnPlayerEnteredRoom(const RealtimePlayer&) {}
    virtual void OnPlayerLeftRoom(const RealtimePlayer&) {}
    virtual void OnMasterClientSwitched(const RealtimePlayer&) {}
    virtual void OnRoomPropertiesUpdate(const RealtimeProperties&) {}  // only those that changed
    virtual void OnPlayerPropertiesUpdate(const RealtimePlayer&, const RealtimeProperties&) {}

    virtual void OnEvent(const RealtimeEvent&) {}
    virtual void OnObserved(int, const Value&) {}  // sender and content

private:
    friend class RealtimeService;
    RealtimeService* service = nullptr;
};

// Calls that make no sense in the current state, such as a message outside a room, do nothing.
class RealtimeService {
public:
    static inline RealtimeService* Instance = nullptr;  // set at startup

    virtual ~RealtimeService();

    // Listeners are called in the order in which they were added. One that is removed while an
    // event is being reported no longer receives it.
    void AddListener(RealtimeListener* listener);
    void RemoveListener(RealtimeListener* listener);

    std::string ApplicationId;  // set before connecting; players with different ones never meet

    // Clients only meet if they have the same version and region; "" lets the service choose the
    // region. May be called while connected: an idle client then gets OnConnectedToMaster again.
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
    // False after some seconds without an answer from the server, long before OnDisconnected.
    virtual bool IsAnswering() const = 0;

    // Joins an open, visible room of exactly this size that has a free place and these properties.
    virtual void JoinRandomRoom(RealtimeProperties expected, int maxPlayers) = 0;
    virtual void JoinRoom(std::string name) = 0;
    // Without a name, this may join an identical room that is already waiting; then only
    // OnJoinedRoom is called.
    virtual void CreateRoom(std::string name, RealtimeRoomOptions options) = 0;
    virtual void LeaveRoom() = 0;

    virtual const RealtimeRoom& Room() const = 0;  // empty when not in a room
    virtual int LocalActor() const = 0;
    virtual bool IsMasterClient() const = 0;
    bool InRoom() const { return State() == RealtimeState::InRoom; }
    // Changes show in Room() once the server has applied them, in order with joins and messages:
    // players who got in before the room closed are reported before it reads as closed. Only the
    // master can make these two changes.
    virtual void SetRoomAccess(bool isOpen, bool isVisible) = 0;
    virtual void SetMasterClient(int actor) = 0;

    // Everyone is told of changed properties, including the player who changed them. Room
    // properties last as long as the room, player properties until the player leaves it.
    virtual void SetRoomProperties(RealtimeProperties changed) = 0;
    virtual void SetPlayerProperties(RealtimeProperties changed) = 0;

    // Reliable, and in the same order for the whole room, relative to properties, joins and leaves
    // as well. `All` includes the sender.
    virtual void RaiseEvent(int code, Value content, RaiseEventOptions options = {}) = 0;
    virtual void RemoveCachedEvents(int cacheKey) = 0;  // only the master can remove others' events
    // Sent to the others as fast as possible: may get lost, but never arrives after a later one.
    virtual void SendObserved(Value content) = 0;

    // Keeps messages waiting, in order, while the objects they refer to are being loaded.
    virtual void HoldMessages(bool isHolding) = 0;
    // Milliseconds, the same on every client. Wraps around, so subtract as 32 bits.
    virtual int ServerTimestamp() const = 0;
    virtual void SendOutgoing() = 0;  // sends immediately instead of at the end of the frame

    // Called once per frame, before the game's steps: reports everything that has come in.
    virtual void Dispatch() = 0;

protected:
    template <class... Parameters, class... Args>
    void Notify(void (RealtimeListener::*callback)(Parameters...), const Args&... args) {
        std::vector<RealtimeListener*> present = listeners;
        for (RealtimeListener* listener : present)
            if (IsListening(listener))
                Guarded(nullptr, "a multiplayer listener", [&] { (listener->*callback)(args...); });
    }

private:
    bool IsListening(const RealtimeListener* listener) const;
    std::vector<RealtimeListener*> listeners;
};
