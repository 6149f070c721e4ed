#include "game/stage/waves/EnemyInstantiation.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/combat/Player.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/waves/BossSelector.h"

DESCRIBE(EnemyConfiguration, void, enemies, _spawnPositons, _enemyObjects)
DESCRIBE(EnemyInstantiation, Component, _enemyConfigurations)

void EnemyInstantiation::CheckContent(ContentReport& report) const {
    for (const EnemyConfiguration& set : _enemyConfigurations) {
        size_t positions =
            set._spawnPositons.empty() ? object->Children().size() : set._spawnPositons.size();
        report.Check(positions >= set._enemyObjects.size(),
                     "a set needs a spawn position for each of its enemies");
    }
}

static const Quaternion toPlayer = Quaternion::Euler(0, 180, 0);

SceneObject* EnemyConfiguration::Spawn(size_t index, SceneObject* parent, bool again) const {
    Vector3 position = _spawnPositons[index]->Position();
    SceneObject* enemy = Create(_enemyObjects[index], position, toPlayer, parent);
    BossSelector* bosses = enemy ? enemy->Get<BossSelector>() : nullptr;
    return bosses ? bosses->InstantiateBoss(position, toPlayer, parent, again) : enemy;
}

SceneObject* EnemyConfiguration::SpawnShared(size_t index, SceneObject* parent) const {
    Vector3 position = _spawnPositons[index]->Position();
    SceneObject* enemy =
        SharedObjects::Create(NameOf(_enemyObjects[index].entry), position, toPlayer);
    if (!enemy) return nullptr;
    enemy->SetParent(parent);
    BossSelector* bosses = enemy->Get<BossSelector>();
    return bosses ? bosses->InstantiateBossMultiplayer(position, toPlayer, parent) : enemy;
}

void EnemyConfiguration::InstantiateEnemies(SceneObject* parent) const {
    bool isSinglePlayer = GameSettings::IsSinglePlayer();
    for (size_t i = 0; i < _enemyObjects.size(); ++i)
        if (SceneObject* enemy = isSinglePlayer ? Spawn(i, parent) : SpawnShared(i, parent))
            enemy->name += "_" + std::to_string(i);
    if (!GameSettings::IsSinglePlayer() && Player::Instance)
        PhotonNetworkExtension::RPC("InitializeLevelParameters", RpcTarget::Others, {},
                                    Player::Instance->photonView);
    GameControl::Instance->InitializeLevelParameters();
}

void EnemyInstantiation::OnCreate() {
    for (EnemyConfiguration& set : _enemyConfigurations) {
        if (set._spawnPositons.empty() && !set._enemyObjects.empty())
            set._spawnPositons.assign(object->Children().begin(), object->Children().end());
        if (RoomPlan::Instance)
            RoomPlan::Instance->AppendEnemies(set.enemies, set._spawnPositons, set._enemyObjects);
        size_t positions = set._spawnPositons.size();
        if (set._enemyObjects.size() > positions) {
            LogError(Scenes::ActiveName(), " has only ", positions,
                     " spawn positions, too few for a set of enemies");
            set._enemyObjects.resize(positions);
        }
        for (const Template<>& enemy : set._enemyObjects) PhotonPool::RegisterTemplate(enemy);
    }
}

void EnemyInstantiation::ReplaceEnemies(const std::vector<Template<>>& enemies) {
    std::vector<SceneObject*> positions;
    if (RoomPlan::Instance) positions = RoomPlan::Instance->EnemyPositions();
    if (positions.empty()) {
        positions.push_back(Scenes::NewObject("Place", object));
        positions.front()->SetPosition({5.5f, 0, 4});
    }
    EnemyConfiguration set{{}, {}, enemies};
    for (size_t i = 0; i < enemies.size(); ++i)
        set._spawnPositons.push_back(positions[i % positions.size()]);
    _enemyConfigurations = {set};
    for (const Template<>& enemy : enemies) PhotonPool::RegisterTemplate(enemy);
}

void EnemyInstantiation::OnFirstFrame() {
    InstantiateActiveConfigurationEnemies();
    StartRoutine(GameControl::Instance->CheckForEndStage());
    GameControl::Instance->EnemyInstantiation = this;
}

// Null if the level has no enemies.
const EnemyConfiguration* EnemyInstantiation::ChooseSet() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    if (!level) return _enemyConfigurations.empty() ? nullptr : &_enemyConfigurations.front();
    int index = level->EnemyConfiguration;
    if (index < 0) return nullptr;
    if (size_t(index) >= _enemyConfigurations.size()) {
        LogError(level->LevelName, " has no enemy set ", index);
        return nullptr;
    }
    const EnemyConfiguration& chosen = _enemyConfigurations[size_t(index)];
    EnemyObjects = chosen._enemyObjects;
    SpawnPositions = chosen._spawnPositons;
    return &chosen;
}

void EnemyInstantiation::InstantiateActiveConfigurationEnemies() {
    const EnemyConfiguration* chosen = ChooseSet();
    if (!chosen)
        GameControl::Instance->InitializeLevelParameters();
    else if (GameSettings::IsSinglePlayer())
        chosen->InstantiateEnemies(object);
    else
        StartRoutine(WaitForEnemyInstantiation());
}

Routine EnemyInstantiation::WaitForEnemyInstantiation() {
    while (!PhotonNetworkExtension::AllClientsSynced()) co_await NextFrame();
    // The master client spawns them. If it leaves before that, this client becomes the master.
    GameControl& stage = *GameControl::Instance;
    while (!stage.EnemyParametersAssignedFlag && !PhotonNetworkExtension::IsMasterClient())
        co_await NextFrame();
    if (stage.EnemyParametersAssignedFlag) co_return;
    if (!Scenes::FindAllByTag("Enemy").empty())
        stage.InitializeLevelParameters();
    else if (const EnemyConfiguration* chosen = ChooseSet())
        chosen->InstantiateEnemies(object);
}

std::vector<SceneObject*> EnemyInstantiation::InstantiateEnemisWithoutHPBar() {
    std::vector<SceneObject*> spawned;
    EnemyConfiguration set{{}, SpawnPositions, EnemyObjects};
    for (size_t i = 0; i < set._enemyObjects.size(); ++i) {
        SceneObject* enemy = set.Spawn(i, object, true);
        if (!enemy) continue;
        enemy->name += std::to_string(i);
        spawned.push_back(enemy);
    }
    return spawned;
}
