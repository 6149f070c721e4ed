#include "game/multiplayer/MPMatch.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/multiplayer/MPRoom.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonGameobjectSpawner.h"
#include "game/multiplayer/SharedObjects.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(MPMatch, Component)

void MPMatch::OnCreate() {
    object->KeepAcrossScenes();
    PhotonGameobjectSpawner& spawner = PhotonGameobjectSpawner::Instance;
    spawner.OnRemoteSpawnGameobject.Add(this, &MPMatch::OnRemotePlayerSpawned);
    Scenes::loaded.Add(this, &MPMatch::OnSceneLoaded);
    RealtimeService::Instance->AddListener(this);
    RealtimeService::Instance->AddListener(&spawner);
}

void MPMatch::OnDestroy() {
    PhotonGameobjectSpawner::Instance.OnRemoteSpawnGameobject.Remove(
        this, &MPMatch::OnRemotePlayerSpawned);
    Scenes::loaded.Remove(this, &MPMatch::OnSceneLoaded);
    if (RealtimeService::Instance) RealtimeService::Instance->RemoveListener(this);
    while (!_playerObjects.empty()) DestroyPlayer(_playerObjects.rbegin()->first);
}

void MPMatch::SpawnLocalPlayer() {
    const PrefabManager& registry = *PrefabManager::Instance;
    _localPlayerGO = PhotonGameobjectSpawner::Instance.SpawnGameObject(
        {4.5f, 0, -5}, {}, registry.RealPlayerResourceLocation, registry.FakePlayerResourceLocation,
        false);
    if (!_localPlayerGO) return RealtimeService::Instance->LeaveRoom();
    PrefabManager::PlayerInstance = _localPlayerGO;
    _playerObjects[RealtimeService::Instance->UserId()] = _localPlayerGO;
    _currentRoom->SetClientPlayerReady();
}

void MPMatch::StartMatch() {
    if (RealtimeService::Instance->IsMasterClient()) SceneControl::Instance->LoadScene();
}

SceneObject* MPMatch::GetPlayer(const std::string& userId) const {
    auto found = _playerObjects.find(userId);
    return found == _playerObjects.end() ? nullptr : found->second.Get();
}

void MPMatch::OnRemotePlayerSpawned(SceneObject* player) {
    LogInfo("MPMatch->ServerPlayerSpawned:", player->name);
    const RealtimeRoom& room = RealtimeService::Instance->Room();
    if (const RealtimePlayer* owner = room.Find(player->Get<NetworkView>()->Owner()))
        _playerObjects[owner->UserId] = player;
}

// The players are created before the first level, and stay inactive until it has loaded.
void MPMatch::OnSceneLoaded(const std::string&) {
    for (auto& [userId, player] : _playerObjects)
        if (player) player->SetActive(true);
    SwitchToSinglePlayerIfAlone();  // the partner may have left just after the match began
}

void MPMatch::SwitchToSinglePlayerIfAlone() {
    if (RealtimeService::Instance->Room().Players.size() < 2)
        GameSettings::GameState = GameState::SinglePlayer;
}

void MPMatch::DestroyPlayer(std::string userId) {
    LogInfo("MPMatch->Destroying player:", userId);
    auto found = _playerObjects.find(userId);
    if (found == _playerObjects.end()) return LogInfo("MPMatch->Player is already destroyed");
    Ref<SceneObject> player = found->second;
    _playerObjects.erase(found);
    const RealtimeService& service = *RealtimeService::Instance;
    if (!player) return;
    if (userId != service.UserId())
        player->Destroy();
    else if (service.IsMasterClient())
        SharedObjects::Destroy(player.Get());
}

void MPMatch::OnLeftRoom() {
    LogInfo("MPMatch->OnLeftRoom: Local player left the room");
    const RealtimeService& service = *RealtimeService::Instance;
    if (service.IsMasterClient()) DestroyPlayer(service.UserId());
}

void MPMatch::OnPlayerLeftRoom(const RealtimePlayer& otherPlayer) {
    LogInfo("MPMatch->OnPlayerLeftRoom: Remote player left the room:", otherPlayer.UserId);
    DestroyPlayer(otherPlayer.UserId);
    OnPartnerLost();
}

// The others may still be playing, but can't be reached any more.
void MPMatch::OnDisconnected(DisconnectCause cause) {
    if (cause == DisconnectCause::ByClient) return;
    for (const auto& [userId, player] : std::map(_playerObjects))
        if (userId != RealtimeService::Instance->UserId()) DestroyPlayer(userId);
    OnPartnerLost();
}

void MPMatch::OnPartnerLost() {
    PrefabManager::PlayerInstance = Player::Instance ? Player::Instance->object : nullptr;
    if (!GameControl::Instance) {  // still in the lobby, where another partner may join
        GameSettings::SomePlayerAlreadyEnterRoom = false;
        return;
    }
    SwitchToSinglePlayerIfAlone();
    ContinueAlone();
}

// Enemies created for two players lose half their health if the partner was already dead, and so no
// longer in the list of players.
void MPMatch::ContinueAlone() {
    const ResourcesManager* players = ResourcesManager::Instance.Get();
    bool hadPartnerDied = players && players->AllPlayers.size() == 1;
    for (EnemyBehavior* enemy : GameControl::Instance->UniqueEnemies()) {
        if (EnemyParameters* stats = hadPartnerDied ? enemy->Stats() : nullptr) {
            stats->CurrentHP = std::max(stats->CurrentHP / 2, std::min(stats->CurrentHP, 1));
            stats->MaxHealth = std::max(stats->MaxHealth / 2, 1);
        }
        enemy->CheckBehaviourTreeOwnership();
    }
}
