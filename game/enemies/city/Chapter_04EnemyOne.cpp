#include "game/enemies/city/Chapter_04EnemyOne.h"

#include "engine/SceneObject.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04EnemyOne, MatrixMovingEnemies, BulletSpawnPosition, Ch_04EnemyOneBullet,
         AttackAnimation)
MASTER_CALLS(Chapter_04EnemyOne, InstantiateBullet)
DESCRIBE(Ch_04EnemyOneBullet, BurstingShot)

void Chapter_04EnemyOne::AttackAnimation() {
    if (!IsOwner()) return;
    StopAttack();
    const SceneObject& muzzle = *BulletSpawnPosition;
    Share("InstantiateBullet",
          {muzzle.Position(), muzzle.Rotation().EulerAngles(), muzzle.Forward()});
}

void Chapter_04EnemyOne::InstantiateBullet(Vector3 position, Vector3 angles, Vector3) {
    Shoot(*this, Ch_04EnemyOneBullet, position, Quaternion::Euler(angles),
          {.flash = "MortarShoot", .sound = "CH_04RatBig_Attack", .threat = "ZudedBullet"});
}
