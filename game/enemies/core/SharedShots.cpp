#include "game/enemies/core/SharedShots.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/services/ParticleManager.h"

DESCRIBE(EnemyBullet, StraightShot)
DESCRIBE(SprayingBullet, StraightShot, ChildtoRotate, RotateChildSpeed)

void EnemyBullet::OnFirstFrame() {
    StraightShot::OnFirstFrame();
    _direction = object->Forward().Flat().Normalized();
}

void EnemyBullet::Fly() {
    object->SetPosition(object->Position() + _direction * Speed * FrameTime());
}

void SprayingBullet::Fly() {
    if (ChildtoRotate)
        ChildtoRotate->SetLocalRotation(ChildtoRotate->LocalRotation() *
                                        Quaternion::Euler(RotateChildSpeed * FrameTime(), 0, 0));
    StraightShot::Fly();
}

void SprayingBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (player) player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
    if (!player && !IsWallOrDoor(*other)) return;
    ParticleManager::ShowAt("RockHitEffect", object->Position(), 1);
    object->Destroy();
}
