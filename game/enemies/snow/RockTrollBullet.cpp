#include "game/enemies/snow/RockTrollBullet.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerBehind.h"
#include "game/services/ParticleManager.h"

DESCRIBE(RockTrollBullet, LobbedShot)

void RockTrollBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = PlayerBehind(*other);
    if (player) player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
    if (player || !other->isTrigger) Land();  // through shots and what only notices
}

void RockTrollBullet::Land() {
    ParticleManager::ShowAt("RockHitEffectSnow", object->Position() + Vector3{0, 0.5f, 0});
    LobbedShot::Land();
}
