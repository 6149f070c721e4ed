#include "game/combat/SpawnedEnemies.h"

#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/multiplayer/SharedObjects.h"
#include "game/stage/Roster.h"

EnemyBehavior* CreateEnemy(const Template<>& kind, Vector3 position, Quaternion rotation) {
    SceneObject* created = GameSettings::IsSinglePlayer()
                               ? Create(kind, position, rotation)
                               : SharedObjects::Create(NameOf(kind.entry), position, rotation);
    return created ? created->Get<EnemyBehavior>() : nullptr;
}

void EnemyBehavior::JoinRemote() {
    JoinFight(*this);
}

void JoinFight(EnemyBehavior& enemy, const char* mirrorCall, const Values& values) {
    Roster& stage = *Roster::Present;
    if (stage.EnemyDictionary.Has(enemy.object)) return;
    stage.EnemyDictionary[enemy.object] = &enemy;
    ++stage.NumberOfEnemies;
    if (enemy.object->layer != Parameters::BossLayer) enemy.InstantiateHealthBar();
    if (mirrorCall) enemy.SendToOthers(mirrorCall, values);
}
