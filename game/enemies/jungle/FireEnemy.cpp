#include "game/enemies/jungle/FireEnemy.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/picture/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "engine/ways/Agent.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerBehind.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/OneTimeSound.h"
#include "game/services/ParticleManager.h"

DESCRIBE(FireEnemy, MatrixMovingEnemies, FireCollider, _FireBreath, FireDuration, FireTicks,
         FireAttackAnim, SyncPepperMove, SyncPepperCharge, SyncPepperAttack, SyncStopPepperAttack)
DESCRIBE(PepperFireDamage, Component)

void FireEnemy::CheckContent(ContentReport& report) const {
    report.Check(FireTicks >= 1 && FireDuration > 0,
                 "FireTicks must be at least 1, FireDuration above 0");
}

void FireEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsOwner() || !agent || IsDead) return;
    bool isMoving = agent->velocity.SquaredLength() > 1e-4f;
    if (isMoving != bool(steps)) Share("SyncPepperMove", {isMoving});
}

void FireEnemy::SyncPepperMove(bool isMoving) {
    animator->SetBool("Move", isMoving);
    steps = isMoving ? OneTimeSound::PlaySingleSound_Looped("Dinorider_Move") : SoundLoop();
}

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
    WarnBot(*FireCollider->object, "Pepper", _target.Get());
}

void FireEnemy::SyncPepperAttack() {
    Sound::Play("Dinorider_Attack");
    animator->SetTrigger("Fire");
}

void FireEnemy::FireAttackAnim() {
    if (IsDead) return;
    _FireBreath->Play();
    breath = StartRoutine(DelayForCollider());
}

Routine FireEnemy::DelayForCollider() {
    co_await Seconds(0.35f);
    FireCollider->SetEnabled(true);
}

void FireEnemy::SyncStopPepperAttack() {
    StopRoutine(breath);
    _FireBreath->Stop();
    FireCollider->SetEnabled(false);
}

void FireEnemy::StopAttack() {
    MatrixMovingEnemies::StopAttack();
    Share("SyncStopPepperAttack");
}

void FireEnemy::DoOnDeath() {
    steps = {};
    SyncStopPepperAttack();
    MatrixMovingEnemies::DoOnDeath();
}

void PepperFireDamage::OnFirstFrame() {
    _fireEnemy = object->GetInParents<FireEnemy>();
}

void PepperFireDamage::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = PlayerBehind(*other);
    if (!player || !_fireEnemy || _fireEnemy->Stats()->CurrentHP <= 0) return;
    float duration = _fireEnemy->FireDuration;
    int ticks = _fireEnemy->FireTicks;
    auto burn = std::make_shared<BlazeDamage>(_fireEnemy->Stats()->CurrentDamage / ticks,
                                              duration / float(ticks), duration);
    player->OnTakeDamage(burn, _fireEnemy, true);
    ParticleManager::ShowOn("PlayerBlazeDamageEffect", *player->object, duration);
}
