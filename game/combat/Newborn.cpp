#include "game/combat/Newborn.h"

#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/multiplayer/SharedObjects.h"
#include "game/stage/Roster.h"

EnemyBehavior* CreateEnemy(const Template<>& kind, Vector3 place, Quaternion rotation) {
    SceneObject* made = GameSettings::IsSinglePlayer()
                            ? Create(kind, place, rotation)
                            : SharedObjects::Create(NameOf(kind.entry), place, rotation);
    return made ? made->Get<EnemyBehavior>() : nullptr;
}

void EnemyBehavior::JoinRemote() {
    JoinFight(*this);
}

void JoinFight(EnemyBehavior& newborn, const char* mirrorCall, const Values& values) {
    Roster& stage = *Roster::Present;
    if (stage.EnemyDictionary.Has(newborn.object)) return;
    stage.EnemyDictionary[newborn.object] = &newborn;
    ++stage.NumberOfEnemies;
    if (newborn.object->layer != Parameters::BossLayer) newborn.InstantiateHealthBar();
    if (mirrorCall) newborn.SendToOthers(mirrorCall, values);
}
