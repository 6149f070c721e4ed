#include "game/enemies/city/Chapter_04EnemyOne.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/Spinning.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

DESCRIBE(Chapter_04EnemyOne, MatrixMovingEnemies, BulletSpawnPosition, Ch_04EnemyOneBullet,
         AttackAnimation, InstantiateBullet)
DESCRIBE(Ch_04EnemyOneBullet, StraightShot, SprayedBullets, Ch_04EnemyOneSprayingBullet, TimeLimit,
         Ring)

void Chapter_04EnemyOne::AttackAnimation() {
    if (!IsOwner()) return;
    StopAttack();
    const SceneObject& muzzle = *BulletSpawnPosition;
    Share("InstantiateBullet",
          {muzzle.Position(), muzzle.Rotation().EulerAngles(), muzzle.Forward()});
}

void Chapter_04EnemyOne::InstantiateBullet(Vector3 place, Vector3 angles, Vector3) {
    Shoot(*this, Ch_04EnemyOneBullet, place, Quaternion::Euler(angles),
          {.flash = "MortarShoot", .sound = "CH_04RatBig_Attack", .threat = "ZudedBullet"});
}

void Ch_04EnemyOneBullet::Fly() {
    constexpr float hurry = 0.3f;
    StraightShot::Fly();
    _timer += FrameTime();
    if (_timer >= TimeLimit - hurry && !std::exchange(isHurrying, true)) Ring->Speed *= 2;
    if (_timer >= TimeLimit) Burst();
}

void Ch_04EnemyOneBullet::Burst() {
    Sound::Play("CH_04RatBig_BulletSplit");
    ParticleManager::ShowAt("ZudedSplitBulletEffect", object->Position());
    for (Projectile* piece : BurstInto(Ch_04EnemyOneSprayingBullet, SprayedBullets))
        WarnBot(*piece->object, "ZudedBulletSpray");
    object->Destroy();
}
