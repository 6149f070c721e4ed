#include "game/multiplayer/MPRoomState.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "game/multiplayer/MultiplayerManager.h"
#include "game/multiplayer/PhotonServerRegion.h"

DESCRIBE(MPRoomState, void)
DESCRIBE(ConnectToServerState, MPRoomState)
DESCRIBE(ConnectedToMasterState, MPRoomState)
DESCRIBE(PingMasterServersState, MPRoomState)
DESCRIBE(FindRoomGamesparkState, MPRoomState)
DESCRIBE(JoinRandomRoomState, MPRoomState)
DESCRIBE(JoinRoomState, MPRoomState)
DESCRIBE(CreateRoomState, MPRoomState)
DESCRIBE(JoinedRoomState, MPRoomState)
DESCRIBE(RoomReadyState, MPRoomState)
DESCRIBE(DisconnectedState, MPRoomState)

void MPRoomState::Refuse(const char* operation) const {
    LogError(operation, " not implemented in ", ClassOf(*this)->ShortName());
}
void MPRoomState::ConnectToServer(const std::string&, const std::string&, bool) {
    Refuse("ConnectToServer");
}
void MPRoomState::RandomMatchmaking() {
    Refuse("RandomMatchmaking");
}
void MPRoomState::GamesparksMatchmaking() {
    Refuse("GamesparksMatchmaking");
}
void MPRoomState::SetClientPlayerReady() {
    Refuse("SetClientPlayerReady");
}
void MPRoomState::Disconnect() {
    Refuse("Disconnect");
}

// ---- Connecting ----

void ConnectToServerState::Begin() {
    if (_joinsAtOnce) ConnectAndJoin();
}

void ConnectToServerState::ConnectAndJoin() {
    const MultiplayerManager& manager = MultiplayerManager::Instance;
    ConnectToServer(manager.UserId(), manager.ClientVersion(), true);
}

void ConnectToServerState::ConnectToServer(const std::string& userID,
                                           const std::string& clientVersion, bool joinRoom) {
    SetTimeScale(1);
    _joinRoomOnConnected = joinRoom;
    if (Service().IsConnectedAndReady()) return OnConnectedToMaster();
    std::string region = _room.RoomData.Region;
    bool isAnyRegion = region == PhotonServerRegion::Best || region == PhotonServerRegion::None;
    Service().Connect(userID, clientVersion, isAnyRegion ? "" : region);
}

void ConnectToServerState::OnConnectedToMaster() {
    _room.RoomData.Region = Service().Region();
    LogInfo("ConnectToServerState:OnConnectedToMaster:", _room.RoomData.Region,
            ":Called from room ", _room.instanceId);
    if (!_joinRoomOnConnected) return _room.SetState<ConnectedToMasterState>();
    if (_room.MatchmakingType() == MatchmakingType::Gamesparks)
        _room.SetState<JoinRoomState>();
    else
        _room.SetState<JoinRandomRoomState>();
}

void ConnectToServerState::RandomMatchmaking() {
    if (!Service().IsConnectedAndReady()) return ConnectAndJoin();
    _room.SetState<JoinRandomRoomState>();
}
void ConnectToServerState::GamesparksMatchmaking() {
    _room.SetState<PingMasterServersState>();
}

void ConnectedToMasterState::RandomMatchmaking() {
    _room.SetState<JoinRandomRoomState>();
}
void ConnectedToMasterState::GamesparksMatchmaking() {
    _room.SetState<FindRoomGamesparkState>();
}

void PingMasterServersState::Begin() {
    Service().RequestRegionList();
}

void PingMasterServersState::OnRegionListReceived(const std::vector<RealtimeRegion>& regions) {
    _room.RegionList = regions;
    std::stable_sort(_room.RegionList.begin(), _room.RegionList.end(),
                     [](auto& a, auto& b) { return a.Ping < b.Ping; });
    for (const RealtimeRegion& region : _room.RegionList) LogInfo(region.Code, ": ", region.Ping);
    if (!Service().IsConnected()) return _room.SetState<FindRoomGamesparkState>();
    Service().Disconnect();
}

void PingMasterServersState::OnDisconnected(DisconnectCause) {
    _room.SetState<FindRoomGamesparkState>();
}

void FindRoomGamesparkState::ConnectToServer() {
    _room.SetState<ConnectToServerState>(true);
}

// ---- Joining a room ----

void JoiningState::Begin() {
    if (Service().InRoom())
        Service().LeaveRoom();  // OnConnectedToMaster follows
    else
        JoinIfConnected();
}

void JoiningState::OnConnectedToMaster() {
    JoinIfConnected();
}

void JoiningState::JoinIfConnected() {
    if (Service().IsConnectedAndReady()) return Join();
    LogError(Name(),
             ":JoinRoom Failed. You need to connect to a Photon server before you can join ",
             "a room");
    _room.SetState<ConnectToServerState>(true);
}

void JoiningState::OnJoinedRoom() {
    _room.SetState<JoinedRoomState>();
}
void JoiningState::Disconnect() {
    _room.SetState<DisconnectedState>();
}

void JoinRandomRoomState::Join() {
    Service().JoinRandomRoom(_room.RoomOptions.CustomRoomProperties, _room.MaxPlayers());
}
void JoinRandomRoomState::OnJoinRandomFailed(int, const std::string&) {
    _room.SetState<CreateRoomState>();
}

void JoinRoomState::Join() {
    if (_room.RoomData.RoomId.empty()) return _room.SetState<CreateRoomState>();
    Service().JoinRoom(_room.RoomData.RoomId);
}
void JoinRoomState::OnJoinRoomFailed(int, const std::string&) {
    LogInfo("JoinRoomState:OnJoinRoomFailed:Creating room - Remember to setup roomoptions before ",
            "this state switch");
    _room.SetState<CreateRoomState>();
}

void CreateRoomState::Begin() {
    Service().CreateRoom("", _room.RoomOptions);
}
void CreateRoomState::OnJoinedRoom() {
    _room.SetState<JoinedRoomState>();
}
void CreateRoomState::Disconnect() {
    _room.SetState<DisconnectedState>();
}

// ---- In the room ----

void JoinedRoomState::Begin() {
    UpdateRoomStatus();
}

void JoinedRoomState::UpdateRoomStatus() {
    bool isReady = _room.RoomIsReady();
    if (Service().IsMasterClient()) Service().SetRoomAccess(!isReady, !isReady);
    if (!isReady)
        LogInfo("JoinedRoomState:Still waiting for ",
                _room.MaxPlayers() - int(Service().Room().Players.size()));
}

void JoinedRoomState::OnPlayerEnteredRoom(const RealtimePlayer&) {
    UpdateRoomStatus();
}
void JoinedRoomState::OnPlayerLeftRoom(const RealtimePlayer&) {
    UpdateRoomStatus();
}

void JoinedRoomState::SetClientPlayerReady() {
    Service().SetPlayerProperties({{"PR", 1}});
}

void JoinedRoomState::OnPlayerPropertiesUpdate(const RealtimePlayer&, const RealtimeProperties&) {
    int ready = 0;
    for (const RealtimePlayer& player : Service().Room().Players) {
        auto found = player.CustomProperties.find("PR");
        if (found == player.CustomProperties.end()) continue;
        if (auto* value = found->second.As<int64_t>()) ready += *value == 1;
    }
    if (ready < _room.MaxPlayers()) return;
    if (Service().IsMasterClient()) Service().SetRoomAccess(false, false);
    _room.SetState<RoomReadyState>();
}

void JoinedRoomState::OnLeftRoom() {
    Disconnect();
}
void JoinedRoomState::Disconnect() {
    _room.SetState<DisconnectedState>();
}

void RoomReadyState::Disconnect() {
    _room.SetState<DisconnectedState>();
}

void DisconnectedState::Begin() {
    Disconnect();
}
void DisconnectedState::Disconnect() {
    if (Service().IsConnected()) Service().Disconnect();
}
