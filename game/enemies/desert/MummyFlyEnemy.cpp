#include "game/enemies/desert/MummyFlyEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyParameters.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(MummyFlyEnemy, GlidingEnemy, BulletSpawnPosition, MagmaBallCreationPrefab, FireDamageTicks,
         FireDamageDuration)
MASTER_CALLS(MummyFlyEnemy, SyncBallDerAttackAnim, SyncBallDerFireBall)

void MummyFlyEnemy::StartAttack() {
    GlidingEnemy::StartAttack();
    Share("SyncBallDerAttackAnim");
}

void MummyFlyEnemy::SyncBallDerAttackAnim() {
    animator->SetTrigger("Fire");
}

void MummyFlyEnemy::Attack() {
    StopAttack();
    Share("SyncBallDerFireBall", {BulletSpawnPosition->Position(), _destinationPosition});
}

void MummyFlyEnemy::SyncBallDerFireBall(Vector3 start, Vector3 destination) {
    Sound::PlayOn("TornadoRider_Creation_Fireball", object);
    MagmaBallCreation* ball = Create(MagmaBallCreationPrefab, start);
    if (!ball) return;
    ball->SetProjectileData(this, destination, 45, _target.Get());
    ball->SetGroundFire({FireDamageDuration, FireDamageTicks, Stats()->BaseDamage});
}
