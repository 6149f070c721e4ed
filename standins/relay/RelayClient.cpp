#include "standins/relay/RelayClient.h"

#include <algorithm>

#include "engine/Log.h"
#include "standins/relay/NetTime.h"

// Times are in milliseconds.
static constexpr uint32_t SearchTime = 5000;      // to reach a relay that has just been started
static constexpr uint32_t ClosingTimeout = 3000;  // for the last messages before a disconnect
static constexpr uint32_t FastSyncInterval = 100,
                          SlowSyncInterval = 1000;  // between clock readings
static constexpr size_t FastSyncSamples = 5, MaxClockSamples = 10;

RelayClient::RelayClient(std::string address, int port, std::function<void()> startRelay)
    : address(std::move(address)), port(port), startRelay(std::move(startRelay)) {}

RelayClient::~RelayClient() = default;

// ---- Connection ----

void RelayClient::Connect(std::string id, std::string gameVersion, std::string wanted) {
    if (state == RealtimeState::Disconnecting) {
        deferredCalls.push_back([=, this] { Connect(id, gameVersion, wanted); });
        return;
    }
    userId = std::move(id);
    version = std::move(gameVersion);
    wantedRegion = std::move(wanted);
    if (state == RealtimeState::Connected) return Greet();
    if (state != RealtimeState::Disconnected) return;
    state = RealtimeState::Connecting;
    connectingSince = NetTime::Now();
    hasStartedRelay = false;
    ConnectToRelay();
}

void RelayClient::ConnectToRelay() {
    hasReachedRelay = false;
    link = std::make_unique<Link>();
    if (!link->Connect(address, port))
        deferredCalls.push_back([this] { End(DisconnectCause::ServerNotFound); });
}

void RelayClient::Greet() {
    helloSentAt = nextClockSync = NetTime::Now();
    samples.clear();
    unansweredPings = 0;
    Send(ToRelay::Hello, [&](ByteWriter& message) {
        message.Int(RelayVersion).Text(userId).Text(ApplicationId + version).Text(wantedRegion);
    });
}

void RelayClient::Disconnect() {
    if (!link) return;
    if (InRoom()) Send(ToRelay::Leave, [](ByteWriter&) {});
    link->CloseLater(0, int(DisconnectCause::ByClient));
    link->SendOutgoing();
    closingLink = std::move(link);
    closingSince = NetTime::Now();
    state = RealtimeState::Disconnecting;
    incoming.clear();
    deferredCalls.clear();
    deferredCalls.push_back([this] { End(DisconnectCause::ByClient); });
}

void RelayClient::End(DisconnectCause cause) {
    link = nullptr;
    incoming.clear();
    isHeld = false;
    room = {};
    localActor = 0;
    state = RealtimeState::Disconnected;
    Notify(&RealtimeListener::OnDisconnected, cause);
}

void RelayClient::RequestRegionList() {
    deferredCalls.push_back([this] {
        std::vector<RealtimeRegion> regions{{"eu", link ? link->RoundTripTime(0) : 0}};
        Notify(&RealtimeListener::OnRegionListReceived, regions);
    });
}

// ---- Requests ----

template <class Write>
void RelayClient::Send(ToRelay kind, Write&& write, bool isReliable) {
    if (!hasReachedRelay || !link) return;
    try {
        ByteWriter message;
        message.Byte(int(kind));
        write(message);
        if (message.bytes.size() > MaxMessageSize) throw BadMessage("it is too long");
        link->Send(0, message.bytes, isReliable);
    } catch (const BadMessage& failure) {
        LogError("A message to the other players was not sent: ", failure.what());
    }
}

void RelayClient::JoinRandomRoom(RealtimeProperties expected, int maxPlayers) {
    if (state != RealtimeState::Connected) return;
    state = RealtimeState::JoiningRoom;
    Send(ToRelay::JoinRandom,
         [&](ByteWriter& message) { message.Byte(maxPlayers).Properties(expected); });
}

void RelayClient::JoinRoom(std::string name) {
    if (state != RealtimeState::Connected) return;
    state = RealtimeState::JoiningRoom;
    Send(ToRelay::JoinRoom, [&](ByteWriter& message) { message.Text(name); });
}

void RelayClient::CreateRoom(std::string name, RealtimeRoomOptions options) {
    if (state != RealtimeState::Connected) return;
    state = RealtimeState::JoiningRoom;
    Send(ToRelay::CreateRoom, [&](ByteWriter& message) {
        message.Text(name).Byte(options.MaxPlayers);
        message.Bool(options.IsOpen).Bool(options.IsVisible).Bool(options.PublishUserId);
        message.Properties(options.CustomRoomProperties);
        message.Byte(options.CustomRoomPropertiesForLobby.size());
        for (const std::string& property : options.CustomRoomPropertiesForLobby)
            message.Text(property);
    });
}

void RelayClient::LeaveRoom() {
    if (!InRoom()) return;
    state = RealtimeState::LeavingRoom;
    Send(ToRelay::Leave, [](ByteWriter&) {});
}

void RelayClient::SetRoomAccess(bool isOpen, bool isVisible) {
    if (!InRoom()) return;
    Send(ToRelay::SetAccess, [&](ByteWriter& message) { message.Bool(isOpen).Bool(isVisible); });
}

void RelayClient::SetMasterClient(int actor) {
    if (!InRoom()) return;
    Send(ToRelay::SetMaster, [&](ByteWriter& message) { message.Int(actor); });
}

void RelayClient::SetRoomProperties(RealtimeProperties changed) {
    if (!InRoom()) return;
    Send(ToRelay::RoomProperties, [&](ByteWriter& message) { message.Properties(changed); });
}

void RelayClient::SetPlayerProperties(RealtimeProperties changed) {
    if (!InRoom()) return;
    Send(ToRelay::PlayerProperties, [&](ByteWriter& message) { message.Properties(changed); });
}

void RelayClient::RaiseEvent(int code, Value content, RaiseEventOptions options) {
    if (!InRoom()) return;
    Send(ToRelay::Event, [&](ByteWriter& message) {
        message.Byte(code).Byte(int(options.Receivers)).Byte(int(options.Caching));
        message.Int(options.CacheKey).Typed(content);
    });
}

void RelayClient::RemoveCachedEvents(int cacheKey) {
    if (!InRoom()) return;
    Send(ToRelay::RemoveCachedEvents, [&](ByteWriter& message) { message.Int(cacheKey); });
}

void RelayClient::SendObserved(Value content) {
    if (!InRoom()) return;
    Send(
        ToRelay::Observed, [&](ByteWriter& message) { message.Typed(content); }, false);
}

void RelayClient::SendOutgoing() {
    if (link) link->SendOutgoing();
}

// ---- Messages from the relay ----

void RelayClient::Dispatch() {
    std::vector<std::function<void()>> due = std::move(deferredCalls);
    deferredCalls.clear();
    for (auto& call : due) call();
    Receive();
    while (!isHeld && !incoming.empty()) {
        LinkEvent event = std::move(incoming.front());
        incoming.pop_front();
        Handle(event);
    }
    SyncClock();
}

void RelayClient::Receive() {
    LinkEvent event;
    if (closingLink) {
        closingLink->Exchange();
        while (closingLink && closingLink->Next(event))
            if (event.kind == LinkEvent::Closed) closingLink = nullptr;
        if (NetTime::Now() - closingSince > ClosingTimeout) closingLink = nullptr;
    }
    if (!link) return;
    // If this machine has been asleep for longer than the timeout, the relay has dropped the
    // connection, but no message will say so.
    bool hasOverslept = state >= RealtimeState::Connected &&
                        int32_t(NetTime::Now() - nextClockSync) > 2 * Link::PeerTimeout;
    if (hasOverslept) return incoming.push_back({LinkEvent::Closed, 0, "", 0});
    link->Exchange();
    while (link && link->Next(event)) {  // an unreadable Pong closes the link
        ToClient kind = event.bytes.empty() ? ToClient::Count : ToClient(event.bytes[0]);
        if (isHeld && kind == ToClient::Observed) continue;  // a newer one will come
        if (isHeld && kind == ToClient::Pong)
            Handle(event);
        else
            incoming.push_back(std::move(event));
    }
}

void RelayClient::Handle(const LinkEvent& event) {
    if (event.kind == LinkEvent::Closed) return HandleClosed(event.reason);
    if (event.kind == LinkEvent::Opened) {
        hasReachedRelay = true;
        Greet();
        return Notify(&RealtimeListener::OnConnected);
    }
    try {
        ByteReader message(event.bytes);
        HandleMessage(message);
    } catch (const BadMessage& failure) {
        LogError("Received an unreadable message from the relay: ", failure.what());
        Disconnect();
    }
}

void RelayClient::HandleClosed(int reason) {
    if (hasReachedRelay && reason == int(DisconnectCause::Refused))
        return End(DisconnectCause::Refused);
    if (hasReachedRelay) return End(DisconnectCause::ConnectionLost);
    if (!startRelay || NetTime::Now() - connectingSince > SearchTime)
        return End(DisconnectCause::ServerNotFound);
    if (!hasStartedRelay) startRelay();
    hasStartedRelay = true;
    ConnectToRelay();
}

RealtimePlayer RelayClient::ReadPlayer(ByteReader& message) const {
    RealtimePlayer player;
    player.ActorNumber = message.Int();
    player.IsLocal = player.ActorNumber == localActor;
    player.UserId = message.Text();
    if (player.IsLocal) player.UserId = userId;
    player.CustomProperties = message.Properties();
    return player;
}

void RelayClient::HandleMessage(ByteReader& message) {
    static constexpr void (RelayClient::*handlers[])(ByteReader&) = {
        &RelayClient::HandleWelcome,
        &RelayClient::HandlePong,
        &RelayClient::HandleJoined,
        &RelayClient::HandleJoinFailed,
        &RelayClient::HandleLeft,
        &RelayClient::HandlePlayerEntered,
        &RelayClient::HandlePlayerLeft,
        &RelayClient::HandleMasterSwitched,
        &RelayClient::HandleAccess,
        &RelayClient::HandleRoomProperties,
        &RelayClient::HandlePlayerProperties,
        &RelayClient::HandleEvent,
        &RelayClient::HandleObserved};
    static_assert(std::size(handlers) == size_t(ToClient::Count));
    size_t kind = message.Byte();
    if (kind >= std::size(handlers)) throw BadMessage("an unknown kind of message");
    (this->*handlers[kind])(message);
}

void RelayClient::HandleWelcome(ByteReader& message) {
    region = message.Text();
    AddClockSample(helloSentAt, message.Int());
    state = RealtimeState::Connected;
    Notify(&RealtimeListener::OnConnectedToMaster);
}

void RelayClient::HandlePong(ByteReader& message) {
    unansweredPings = 0;
    uint32_t sentAt = message.Int();
    AddClockSample(sentAt, message.Int());
}

void RelayClient::HandleJoined(ByteReader& message) {
    bool isNew = message.Bool();
    room = {};
    room.Name = message.Text();
    room.MaxPlayers = message.Byte();
    room.IsOpen = message.Bool();
    room.IsVisible = message.Bool();
    room.CustomProperties = message.Properties();
    room.MasterActor = message.Int();
    localActor = message.Int();
    for (int count = message.Byte(); count > 0; --count)
        room.Players.push_back(ReadPlayer(message));
    state = RealtimeState::InRoom;
    if (isNew) Notify(&RealtimeListener::OnCreatedRoom);
    TellInRoom(&RealtimeListener::OnJoinedRoom);
}

void RelayClient::HandleJoinFailed(ByteReader& message) {
    static const char* const reasons[] = {"",
                                          "No matching room",
                                          "There is no such room",
                                          "The room is closed",
                                          "The room is full",
                                          "The name is taken"};
    ToRelay request = ToRelay(message.Byte());
    int failureCode = message.Byte();
    if (failureCode >= int(std::size(reasons)))
        throw BadMessage("an unknown reason for a failed join");
    state = RealtimeState::Connected;
    auto failed = request == ToRelay::JoinRandom ? &RealtimeListener::OnJoinRandomFailed
                  : request == ToRelay::JoinRoom ? &RealtimeListener::OnJoinRoomFailed
                                                 : &RealtimeListener::OnCreateRoomFailed;
    Notify(failed, failureCode, std::string(reasons[failureCode]));
}

void RelayClient::HandleLeft(ByteReader&) {
    int master = room.MasterActor;
    room = {};
    room.MasterActor = master;
    Notify(&RealtimeListener::OnLeftRoom);
    room.MasterActor = localActor = 0;
    if (state != RealtimeState::LeavingRoom) return;
    state = RealtimeState::Connected;
    Notify(&RealtimeListener::OnConnectedToMaster);
}

void RelayClient::HandlePlayerEntered(ByteReader& message) {
    RealtimePlayer player = ReadPlayer(message);
    room.Players.push_back(player);
    TellInRoom(&RealtimeListener::OnPlayerEnteredRoom, player);
}

void RelayClient::HandlePlayerLeft(ByteReader& message) {
    int actor = message.Int(), master = message.Int();
    const RealtimePlayer* found = room.Find(actor);
    if (!found) return;
    RealtimePlayer player = *found;
    std::erase_if(room.Players, [&](auto& present) { return present.ActorNumber == actor; });
    bool isNewMaster = master != room.MasterActor;
    room.MasterActor = master;
    TellInRoom(&RealtimeListener::OnPlayerLeftRoom, player);
    if (isNewMaster) NotifyMasterSwitched();
}

void RelayClient::HandleMasterSwitched(ByteReader& message) {
    room.MasterActor = message.Int();
    NotifyMasterSwitched();
}

void RelayClient::NotifyMasterSwitched() {
    const RealtimePlayer* master = room.Find(room.MasterActor);
    if (master) TellInRoom(&RealtimeListener::OnMasterClientSwitched, RealtimePlayer(*master));
}

void RelayClient::HandleAccess(ByteReader& message) {
    room.IsOpen = message.Bool();
    room.IsVisible = message.Bool();
}

static void Change(RealtimeProperties& properties, const RealtimeProperties& changed) {
    for (const auto& [name, value] : changed) properties[name] = value;
}

void RelayClient::HandleRoomProperties(ByteReader& message) {
    RealtimeProperties changed = message.Properties();
    Change(room.CustomProperties, changed);
    TellInRoom(&RealtimeListener::OnRoomPropertiesUpdate, changed);
}

void RelayClient::HandlePlayerProperties(ByteReader& message) {
    int actor = message.Int();
    RealtimeProperties changed = message.Properties();
    for (RealtimePlayer& player : room.Players) {
        if (player.ActorNumber != actor) continue;
        Change(player.CustomProperties, changed);
        RealtimePlayer copy = player;
        return TellInRoom(&RealtimeListener::OnPlayerPropertiesUpdate, copy, changed);
    }
}

void RelayClient::HandleEvent(ByteReader& message) {
    RealtimeEvent event;
    event.Code = message.Byte();
    event.Sender = message.Int();
    event.IsFromMaster = message.Bool();
    event.Content = message.Typed();
    TellInRoom(&RealtimeListener::OnEvent, event);
}

void RelayClient::HandleObserved(ByteReader& message) {
    int sender = message.Int();
    Value content = message.Typed();
    // This unreliable message may have overtaken the one that introduces its sender.
    if (room.Find(sender)) TellInRoom(&RealtimeListener::OnObserved, sender, content);
}

// ---- The relay's clock ----

int RelayClient::ServerTimestamp() const {
    return int(NetTime::Now() + clockDifference);
}

void RelayClient::SyncClock() {
    uint32_t now = NetTime::Now();
    if (state < RealtimeState::Connected || !link || int32_t(now - nextClockSync) < 0) return;
    nextClockSync = now + (samples.size() < FastSyncSamples ? FastSyncInterval : SlowSyncInterval);
    ++unansweredPings;
    Send(
        ToRelay::Ping, [&](ByteWriter& message) { message.Int(int(now)); }, false);
    link->SendOutgoing();
}

// The fastest answer gives the most accurate server time.
void RelayClient::AddClockSample(uint32_t sentAt, uint32_t serverTime) {
    uint32_t now = NetTime::Now(), roundTripTime = now - sentAt;
    samples.push_back({roundTripTime, serverTime + roundTripTime / 2 - now});
    if (samples.size() > MaxClockSamples) samples.pop_front();
    auto isQuicker = [](const Sample& a, const Sample& b) {
        return a.roundTripTime < b.roundTripTime;
    };
    clockDifference = std::min_element(samples.begin(), samples.end(), isQuicker)->difference;
}
