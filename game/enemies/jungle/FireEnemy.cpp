#include "game/enemies/jungle/FireEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/Breath.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(FireEnemy, MatrixMovingEnemies, _FireBreath, Strip, FireAttackAnim)
MASTER_CALLS(FireEnemy, SyncPepperAttack, SyncPepperCharge, SyncPepperMove, SyncStopPepperAttack)

void FireEnemy::SetTarget(SceneObject* target) {
    Share("SyncPepperCharge");
    _target = target;
}

void FireEnemy::SyncPepperCharge() {
    Sound::Play("Dinorider_Charge");
}

void FireEnemy::StartAttack() {
    MatrixMovingEnemies::StartAttack();
    Share("SyncPepperAttack");
    Strip->Target = _target;
}

void FireEnemy::SyncPepperAttack() {
    Sound::Play("Dinorider_Attack");
    animator->SetTrigger("Fire");
}

void FireEnemy::FireAttackAnim() {
    if (!IsDead) _FireBreath->Begin();
}

void FireEnemy::StopAttack() {
    MatrixMovingEnemies::StopAttack();
    Share("SyncStopPepperAttack");
}

void FireEnemy::SyncStopPepperAttack() {
    _FireBreath->End();
}
