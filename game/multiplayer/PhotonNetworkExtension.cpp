#include "game/multiplayer/PhotonNetworkExtension.h"

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/multiplayer/NetworkView.h"
#include "game/services/AddressableAssetsManager.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/SceneControl.h"

DESCRIBE(PhotonNetworkExtension, Component)

static constexpr int _loadLevelEventCode = 1, _levelLoadedEventCode = 2;

void PhotonNetworkExtension::OnCreate() {
    if (Instance) return Destroy();  // a second one would load each level twice
    Instance = this;
    object->KeepAcrossScenes();
}

void PhotonNetworkExtension::OnEnable() {
    if (Instance != this) return;
    if (RealtimeService::Instance) RealtimeService::Instance->AddListener(this);
    Scenes::loaded.Add(this, &PhotonNetworkExtension::OnSceneWasLoaded);
}

void PhotonNetworkExtension::OnDisable() {
    if (RealtimeService::Instance) RealtimeService::Instance->RemoveListener(this);
    Scenes::loaded.Remove(this, &PhotonNetworkExtension::OnSceneWasLoaded);
}

void PhotonNetworkExtension::RPC(const char* rpc, RpcTarget target, const Values& data,
                                 const Ref<NetworkView>& photonView) {
    if (!Instance || !photonView) return;
    if (AllClientsSynced()) return SharedObjects::Call(rpc, target, data, photonView);
    std::vector<CachedView>& cached = Instance->_cachedRPCs;
    auto found = std::find_if(cached.begin(), cached.end(), [&](const CachedView& view) {
        return view.viewId == photonView->ViewID;
    });
    if (found == cached.end()) found = cached.insert(found, {photonView->ViewID, {}});
    found->calls.push_back({photonView, target, data, rpc});
}

void PhotonNetworkExtension::OnFrame() {
    if (_cachedRPCs.empty() || !AllClientsSynced()) return;
    // A call may trigger others, and even start the next level.
    std::vector<CachedView> due = std::exchange(_cachedRPCs, {});
    for (const CachedView& view : due)
        for (const RPCData& call : view.calls)
            RPC(call.Rpc.c_str(), call.Target, call.Data, call.PhotonView);
}

bool PhotonNetworkExtension::AllClientsSynced() {
    // Doesn't wait for a partner who has left.
    return Instance && Instance->_thisClientLoadedLevel &&
           (Instance->_otherClientLoadedLevel || PlayersInRoom() < 2);
}

void PhotonNetworkExtension::LoadLevel(const std::string& levelName) {
    if (!Instance || !RealtimeService::Instance) return;
    Instance->_thisClientLoadedLevel = Instance->_otherClientLoadedLevel = false;
    RealtimeService::Instance->RaiseEvent(_loadLevelEventCode, levelName, {EventReceivers::All});
}

void PhotonNetworkExtension::OnEvent(const RealtimeEvent& event) {
    if (event.Code == _loadLevelEventCode) LoadReceivedLevel(event);
    if (event.Code == _levelLoadedEventCode) _otherClientLoadedLevel = true;
}

void PhotonNetworkExtension::LoadReceivedLevel(const RealtimeEvent& event) {
    // If the partner has left, this player has already gone on alone, and would enter the room
    // twice.
    if (GameSettings::IsSinglePlayer()) return;
    auto* level = event.Content.As<std::string>();
    if (!event.IsFromMaster || !level || !Scenes::Exists(*level) ||
        !(SceneControl::IsLevelOfRun(*level) || BonusRoom::Is(*level)))
        return LogWarning("Player ", event.Sender,
                          " is not allowed to load this level: ", level ? *level : "(no name)");
    // Whatever the others send next is about the new level.
    RealtimeService::Instance->HoldMessages(true);
    AddressableAssetsManager::LoadSceneAsync(*level);
}

void PhotonNetworkExtension::OnSceneWasLoaded(const std::string&) {
    RealtimeService* service = RealtimeService::Instance;
    if (service) service->HoldMessages(false);
    if (!service || GameSettings::IsSinglePlayer()) return;
    _thisClientLoadedLevel = true;
    service->RaiseEvent(_levelLoadedEventCode, {},
                        {EventReceivers::Others, EventCaching::AddToRoomCache});
}

// ---- The room ----

bool PhotonNetworkExtension::InRoom() {
    return RealtimeService::Instance && RealtimeService::Instance->InRoom();
}

bool PhotonNetworkExtension::IsMasterClient() {
    return !InRoom() || RealtimeService::Instance->IsMasterClient();
}
bool PhotonNetworkExtension::ControlsEnemies() {
    return GameSettings::IsSinglePlayer() || IsMasterClient();
}

int PhotonNetworkExtension::PlayersInRoom() {
    return InRoom() ? int(RealtimeService::Instance->Room().Players.size()) : 0;
}
bool PhotonNetworkExtension::HasPartner() {
    return !GameSettings::IsSinglePlayer() && PlayersInRoom() > 1;
}

int PhotonNetworkExtension::LocalPlayerIndex() {
    for (int i = 0; i < PlayersInRoom(); ++i)
        if (RealtimeService::Instance->Room().Players[size_t(i)].IsLocal) return i;
    return -1;
}

void PhotonNetworkExtension::LeaveRoom() {
    if (RealtimeService::Instance) RealtimeService::Instance->LeaveRoom();
}

void PhotonNetworkExtension::Disconnect() {
    if (RealtimeService::Instance) RealtimeService::Instance->Disconnect();
}

int PhotonNetworkExtension::ServerTimestamp() {
    return RealtimeService::Instance ? RealtimeService::Instance->ServerTimestamp() : 0;
}
float PhotonNetworkExtension::SecondsSince(int serverTimestamp) {
    return float(int32_t(uint32_t(ServerTimestamp()) - uint32_t(serverTimestamp))) / 1000;
}
