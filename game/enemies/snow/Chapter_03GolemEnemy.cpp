#include "game/enemies/snow/Chapter_03GolemEnemy.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Damage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/ContactDamage.h"
#include "game/enemies/core/Shooting.h"

DESCRIBE(Chapter_03GolemEnemy, MatrixMovingEnemies, SpawnPositions, Chapter_03GolemBullet,
         OnEventMoveSound, Shatter)
DESCRIBE(Chapter_03GolemBullet, StraightShot)

void Chapter_03GolemEnemy::OnEventMoveSound() {
    Sound::PlayOn("Golem_Move", object);
}

void Chapter_03GolemEnemy::Shatter() {
    Shoot(*this, Chapter_03GolemBullet, SpawnPositions,
          {.sound = "Golem_Die_Attack", .threat = "GolemBullet"});
}

void Chapter_03GolemBullet::SetOwner(Ref<CharacterBehavior> owner) {
    StraightShot::SetOwner(owner);
    frost = owner->object->Get<FrostContactDamage>()->CreateDamage();
}

void Chapter_03GolemBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player) return StraightShot::OnTriggerEnter(other);
    player->OnTakeDamage(frost, Owner, false);
    object->Destroy();
}
