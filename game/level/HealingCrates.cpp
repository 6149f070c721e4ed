#include "game/level/HealingCrates.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "game/combat/EnemyParameters.h"
#include "game/services/InGameEvents.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(Chest, EnemyBehavior, MinDistance, MaxDistance)
DESCRIBE(HealingCrate, NonMatrixMovingEnemies)

void Chest::OnFirstFrame() {
    EnemyBehavior::OnFirstFrame();
    float x = Chance().Range(MinDistance, MaxDistance),
          z = Chance().Range(MinDistance, MaxDistance);
    _heartPositionOffset = {x, 0, z};
}

void Chest::DestroyChest() {
    if (Stats()->ParametersInitialized && Stats()->CurrentHP <= 0) Die();
}

void Chest::DoOnDeath() {
    if (PrefabManager::Instance)
        Create(PrefabManager::Instance->HeartPrefab, object->Position() + _heartPositionOffset,
               object->Rotation());
    EnemyBehavior::DoOnDeath();
    object->Destroy();
}

void HealingCrate::OnEnable() {
    InGameEvents::OnTakeDamage.Add(this, &HealingCrate::DamageTaken);
}
void HealingCrate::OnDisable() {
    InGameEvents::OnTakeDamage.Remove(this, &HealingCrate::DamageTaken);
}

void HealingCrate::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _anim = object->Get<Animator>();
    Stats()->CurrentDamage = 0;
    Stats()->EnemyName = "";
}

// The event only carries the enemy type, so all healing crates hop.
void HealingCrate::DamageTaken(int id) {
    if (_anim && id == Stats()->ID) _anim->SetTrigger("Jump");
}
