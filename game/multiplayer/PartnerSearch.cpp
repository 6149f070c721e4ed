#include "game/multiplayer/PartnerSearch.h"

#include "engine/Clock.h"
#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/MPRoomState.h"
#include "game/multiplayer/MultiplayerManager.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PhotonServerRegion.h"

DESCRIBE(PartnerSearch, Component)

static MPMatch* Match() {
    return MultiplayerManager::Instance.CurrentMatch().Get();
}

void PartnerSearch::OnDestroy() {
    bool hasStartedAnotherRun = _currentRoom && !isStarting;
    if (hasStartedAnotherRun) GiveUp();
}

void PartnerSearch::Begin(Value newRun, int players) {
    GiveUp();
    wantedRun = std::move(newRun);
    maxPlayers = players;
    stuckSince = GameTime();
    GameSettings::GameState = GameState::Multiplayer;
    RealtimeService::Instance->AddListener(this);
    MultiplayerManager& manager = MultiplayerManager::Instance;
    manager.Init(NewID(), "0.0.1");
    _currentRoom = manager.CreateRoom(PhotonServerRegion::Europe);
    _currentRoom->RegisterCallbackForState<JoinedRoomState>([self = Ref(this)] {
        if (self) self->JoinedRoom();
    });
    _currentRoom->RegisterCallbackForState<RoomReadyState>([self = Ref(this)] {
        if (self) self->RoomReadyStartMatch();
    });
    _currentRoom->FindMatch(MatchmakingType::Random, maxPlayers, {{"Room_ID", wantedRun}});
}

void PartnerSearch::GiveUp() {
    StopRoutine(start);
    isStarting = false;
    if (_currentRoom) _currentRoom->CleanUp();
    _currentRoom = nullptr;
    if (MPMatch* match = Match()) {
        Ref<SceneObject> hero = match->LocalPlayer();
        match->object->DestroyNow();
        if (hero) hero->Destroy();
    }
    GameSettings::SomePlayerAlreadyEnterRoom = false;
    GameSettings::GameState = GameState::SinglePlayer;
    PhotonNetworkExtension::Disconnect();
}

std::string PartnerSearch::PuppetName() const {
    const MPMatch* match = Match();
    for (const RealtimePlayer& player : RealtimeService::Instance->Room().Players) {
        if (player.IsLocal || !match) continue;
        if (const SceneObject* puppet = match->GetPlayer(player.UserId))
            return puppet->name.substr(0, puppet->name.find('('));  // "HeroPuppet(Clone)"
    }
    return "";
}

void PartnerSearch::JoinedRoom() {
    MultiplayerManager::Instance.CreateMatch(_currentRoom)->SpawnLocalPlayer();
}

void PartnerSearch::RoomReadyStartMatch() {
    isStarting = true;
    start = StartRoutine(StartMatch());
}

Routine PartnerSearch::StartMatch() {
    co_await Seconds(matchStartDelay);
    Match()->StartMatch();
}

// The room is closed by now, so nobody else could join.
void PartnerSearch::OnPlayerLeftRoom(const RealtimePlayer&) {
    if (isStarting) Begin(wantedRun, maxPlayers);
}

// Waiting is normal only in an open room. Anything else that takes too long is stuck: the service
// doesn't answer, or the partner's game has stalled.
void PartnerSearch::OnFrame() {
    if (!_currentRoom) return;
    const RealtimeService& service = *RealtimeService::Instance;
    constexpr float maxStuckTime = 10;
    bool isDisconnected = service.State() == RealtimeState::Disconnected;
    if (service.InRoom() && service.Room().IsOpen &&
        PhotonNetworkExtension::PlayersInRoom() < maxPlayers)
        stuckSince = GameTime();
    else if (GameTime() - stuckSince > (isDisconnected ? 1 : maxStuckTime))
        Begin(wantedRun, maxPlayers);
}
