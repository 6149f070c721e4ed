#include "game/enemies/desert/SnakeEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(SnakeEnemy, ChasingEnemy, _PuffEffect, _Trail, AttackAnim)
MASTER_CALLS(SnakeEnemy, SyncPoskokAttack, SyncPoskokMove)

void SnakeEnemy::OnFrame() {
    ChasingEnemy::OnFrame();
    if (!IsAlive()) return;
    if (_Trail->object->IsActive()) _Trail->StretchTo(_lastTargetPosition);
}

void SnakeEnemy::SetTarget(SceneObject* target) {
    ChasingEnemy::SetTarget(target);
    if (!target) return;
    _lastTargetPosition = target->Position();
    WarnBot(*object, "Poskok", target);
}

void SnakeEnemy::Coil() {
    StartAttackAnim = false;
    Share("SyncPoskokAttack");
}

void SnakeEnemy::SyncPoskokAttack() {
    if (!IsOwner()) SetTarget(FindClosestPlayer());
    animator->SetTrigger("Attack");
    Sound::PlayOn("Snakerider_Rattle", object);
    _Trail->object->SetActive(true);
    _Trail->StretchTo(_lastTargetPosition);
}

void SnakeEnemy::AttackAnim() {
    StartAttackAnim = true;
    _Trail->End();
    _PuffEffect->Play();
    Sound::PlayOn("Snakerider_Attack", object);
}

void SnakeEnemy::Attack() {
    if (StartAttackAnim)
        StepTowards(*object, _lastTargetPosition, Stats()->AttackSpeed * FrameTime());
}

void SnakeEnemy::DoOnDeath() {
    _Trail->End();
    ChasingEnemy::DoOnDeath();
}

bool SnakeEnemy::HasLanded() const {
    return StartAttackAnim && IsAt(*object, _lastTargetPosition);
}
