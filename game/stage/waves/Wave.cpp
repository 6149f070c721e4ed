#include "game/stage/waves/Wave.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/EnemyParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/multiplayer/SharedObjects.h"
#include "game/services/InGameEvents.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(Wave, void, enemies, _spawnPositions, _enemies)
DESCRIBE(WaveConfiguration, void, _waves)
DESCRIBE(SpawnEffect, Component, AnimationEvent_ActivateObject, AnimationEvent_Destroy)

const Quaternion Wave::TowardsHero = Quaternion::Euler(0, 180, 0);

void Wave::AssignSpawnPositions() {
    if (RoomPlan::Instance) RoomPlan::Instance->AppendEnemies(enemies, _spawnPositions, _enemies);
    for (const Template<>& enemy : _enemies) PhotonPool::RegisterTemplate(enemy);
}

std::vector<Ref<SceneObject>> Wave::Announce(const Template<>& marker) const {
    std::vector<Ref<SceneObject>> markers;
    for (const Ref<SceneObject>& spawnPosition : _spawnPositions)
        markers.push_back(Create(marker, spawnPosition->Position() + Vector3{0, 0.1f, 0},
                                 Quaternion::Euler(90, 0, 0), spawnPosition.Get()));
    return markers;
}

static void SetUpEnemy(SceneObject& enemy, size_t index) {
    WaveControl* waves = WaveControl::Instance.Get();
    if (!waves) return;
    enemy.name += Text("_", waves->CurrentWaveIndex, index);
    if (auto* stats = enemy.Get<EnemyParameters>()) waves->AssignHeal(*stats);
}

// Registered enemies stay on the stage's list while they wait inactive.
void RevealEnemy(SceneObject& enemy) {
    enemy.SetActive(false);
    if (EnemyBehavior* behavior = enemy.Get<EnemyBehavior>()) {
        if (behavior->HealthBar()) behavior->HealthBar()->Hide();
        if (GameSettings::IsSinglePlayer()) behavior->CalculateHealDropChance();
    }
    if (SpawnEffect* effect = Create(PrefabManager::Instance->SpawnEffect, enemy.Position()))
        effect->ObjectToActivate = &enemy;
    else
        enemy.SetActive(true);
}

std::vector<SceneObject*> Wave::Spawn() const {
    if (_spawnPositions.size() != _enemies.size()) {
        LogError("Spawn positions must have the same count as enemies");
        return {};
    }
    std::vector<SceneObject*> spawned;
    for (size_t i = 0; i < _enemies.size(); ++i) {
        SceneObject* enemy = Create(_enemies[i], _spawnPositions[i]->Position(), TowardsHero);
        if (!enemy) continue;
        SetUpEnemy(*enemy, i);
        spawned.push_back(enemy);
    }
    GameControl::Instance->InitializeLevelParameters();
    for (SceneObject* enemy : spawned) RevealEnemy(*enemy);
    InGameEvents::WaveSpawned();
    return spawned;
}

void Wave::SpawnMultiplayer() const {
    for (size_t i = 0; i < _spawnPositions.size(); ++i) {
        SpawnEffect* effect =
            Create(PrefabManager::Instance->SpawnEffect, _spawnPositions[i]->Position());
        if (!effect) continue;
        effect->IndexOfEnemyForMP = int(i);
        effect->RefToWaveForMP = this;
    }
}

void Wave::WaveInstantiateOneEnemyForMP(int index) const {
    SceneObject* enemy =
        SharedObjects::Create(NameOf(_enemies[size_t(index)].entry),
                              _spawnPositions[size_t(index)]->Position(), TowardsHero);
    if (enemy) SetUpEnemy(*enemy, size_t(index));
    if (index + 1 < int(_spawnPositions.size())) return;
    GameControl::Instance->InitializeLevelParameters();
    InGameEvents::WaveSpawned();
    if (GameManagerForMultiplayer::Instance)
        PhotonNetworkExtension::RPC("InitializeLevelParametersForWavecartDefence",
                                    RpcTarget::Others, {},
                                    GameManagerForMultiplayer::Instance->photonView);
}

void SpawnEffect::AnimationEvent_ActivateObject() {
    if (ObjectToActivate) {
        ObjectToActivate->SetActive(true);
        auto* enemy = ObjectToActivate->Get<EnemyBehavior>();
        if (enemy && enemy->HealthBar()) enemy->HealthBar()->Show();
    } else if (RefToWaveForMP && !GameSettings::IsSinglePlayer() &&
               PhotonNetworkExtension::IsMasterClient()) {
        RefToWaveForMP->WaveInstantiateOneEnemyForMP(IndexOfEnemyForMP);
    }
}
