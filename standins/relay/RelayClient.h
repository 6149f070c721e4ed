// The game's connection to the relay. One process can have several.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/services/RealtimeService.h"
#include "standins/relay/Bytes.h"
#include "standins/relay/Link.h"
#include "standins/relay/Messages.h"

class RelayClient : public RealtimeService {
public:
    // `startRelay` is called if no relay answers; without it, the connection fails.
    RelayClient(std::string address, int port, std::function<void()> startRelay = nullptr);
    ~RelayClient() override;

    void Connect(std::string userId, std::string version, std::string region) override;
    void Disconnect() override;
    void RequestRegionList() override;
    RealtimeState State() const override { return state; }
    const std::string& Region() const override { return region; }
    const std::string& UserId() const override { return userId; }
    bool IsAnswering() const override { return unansweredPings < 5; }

    void JoinRandomRoom(RealtimeProperties expected, int maxPlayers) override;
    void JoinRoom(std::string name) override;
    void CreateRoom(std::string name, RealtimeRoomOptions options) override;
    void LeaveRoom() override;

    const RealtimeRoom& Room() const override { return room; }
    int LocalActor() const override { return localActor; }
    bool IsMasterClient() const override { return localActor && room.MasterActor == localActor; }
    void SetRoomAccess(bool isOpen, bool isVisible) override;
    void SetMasterClient(int actor) override;

    void SetRoomProperties(RealtimeProperties changed) override;
    void SetPlayerProperties(RealtimeProperties changed) override;

    void RaiseEvent(int code, Value content, RaiseEventOptions options = {}) override;
    void RemoveCachedEvents(int cacheKey) override;
    void SendObserved(Value content) override;

    void HoldMessages(bool isHolding) override { isHeld = isHolding; }
    int ServerTimestamp() const override;
    void SendOutgoing() override;
    void Dispatch() override;

private:
    struct Sample {  // one reading of the relay's clock
        uint32_t roundTripTime = 0, difference = 0;
    };

    void ConnectToRelay();
    void Greet();
    void End(DisconnectCause cause);
    template <class Write>
    void Send(ToRelay kind, Write&& write, bool isReliable = true);
    void Receive();
    void Handle(const LinkEvent& event);
    void HandleClosed(int reason);
    void HandleMessage(ByteReader& message);
    void HandleWelcome(ByteReader& message);
    void HandlePong(ByteReader& message);
    void HandleJoined(ByteReader& message);
    void HandleJoinFailed(ByteReader& message);
    void HandleLeft(ByteReader& message);
    void HandlePlayerEntered(ByteReader& message);
    void HandlePlayerLeft(ByteReader& message);
    void HandleMasterSwitched(ByteReader& message);
    void HandleAccess(ByteReader& message);
    void HandleRoomProperties(ByteReader& message);
    void HandlePlayerProperties(ByteReader& message);
    void HandleEvent(ByteReader& message);
    void HandleObserved(ByteReader& message);
    void NotifyMasterSwitched();
    RealtimePlayer ReadPlayer(ByteReader& message) const;
    void SyncClock();
    void AddClockSample(uint32_t sentAt, uint32_t serverTime);
    template <class... Args>
    void TellInRoom(const Args&... args) {  // not while leaving a room
        if (InRoom()) Notify(args...);
    }

    const std::string address;
    const int port;
    const std::function<void()> startRelay;
    std::unique_ptr<Link> link;         // null while disconnected
    std::unique_ptr<Link> closingLink;  // delivers what was sent before Disconnect
    uint32_t closingSince = 0;
    bool hasReachedRelay = false;  // the relay has answered
    bool hasStartedRelay = false;
    uint32_t connectingSince = 0, helloSentAt = 0;

    RealtimeState state = RealtimeState::Disconnected;
    std::string userId, version, wantedRegion, region;
    RealtimeRoom room;
    int localActor = 0;

    std::deque<LinkEvent> incoming;
    std::vector<std::function<void()>> deferredCalls;  // ready, but delivered in the next frame
    bool isHeld = false;

    std::deque<Sample> samples;
    uint32_t clockDifference = 0, nextClockSync = 0;
    int unansweredPings = 0;
};
