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
#include "game/enemies/core/EnemyParameters.h"
#include "game/multiplayer/FakeCoopPlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/OneTimeSound.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameSettings.h"

DESCRIBE(FireEnemy, MatrixMovingEnemies, FireCollider, _FireBreath, TimeToAttackWhenStay,
         FireDuration, FireTicks, FireAttackAnim, SyncPepperMove, SyncPepperCharge,
         SyncPepperAttack, SyncStopPepperAttack)
DESCRIBE(PepperFireDamage, Component)

void FireEnemy::CheckContent(ContentReport& report) const {
    report.Check(FireTicks >= 1 && FireDuration > 0,
                 "FireTicks must be at least 1, FireDuration above 0");
}

void FireEnemy::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    contact.Begin(*this, TimeToAttackWhenStay);
}

static void Tell(const char* call, const Values& values, const Ref<NetworkView>& view) {
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC(call, RpcTarget::Others, values, view);
}

void FireEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsOwner() || !agent || IsDead) return;
    bool isMoving = agent->velocity.SquaredLength() > 1e-4f;
    if (isMoving == bool(steps)) return;
    SyncPepperMove(isMoving);
    Tell("SyncPepperMove", {isMoving}, photonView);
}

void FireEnemy::SyncPepperMove(bool isMoving) {
    animator->SetBool("Move", isMoving);
    steps = isMoving ? OneTimeSound::PlaySingleSound_Looped("Dinorider_Move") : SoundLoop();
}

void FireEnemy::Move() {
    if (_directionToTarget == Vector3{}) return;
    Quaternion goal = Quaternion::Look(_directionToTarget);
    object->SetRotation(RotateTowards(object->Rotation(), goal, _rotationSpeed * FrameTime()));
}

void FireEnemy::SetDestination(Vector3 destination) {
    MatrixMovingEnemies::SetDestination(destination);
    if (agent) agent->turningSpeed = _rotationSpeed;
}

void FireEnemy::SetTarget(SceneObject& target) {
    SyncPepperCharge();
    Tell("SyncPepperCharge", {}, photonView);
    _target = &target;
    _directionToTarget = (target.Position() - object->Position()).Normalized().Flat();
}

void FireEnemy::SyncPepperCharge() {
    Sound::Play("Dinorider_Charge");
}

void FireEnemy::StartAttack() {
    MatrixMovingEnemies::StartAttack();
    SyncPepperAttack();
    Tell("SyncPepperAttack", {}, photonView);
    if (FakeCoopPlayer::Instance)
        FakeCoopPlayer::Instance->AddThreatToDictionary(FireCollider->object, "Pepper",
                                                        _target.Get(), {});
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

void FireEnemy::EndBreath() {
    StopRoutine(breath);
    _FireBreath->Stop();
    FireCollider->SetEnabled(false);
}

void FireEnemy::StopAttack() {
    MatrixMovingEnemies::StopAttack();
    EndBreath();
    Tell("SyncStopPepperAttack", {}, photonView);
}

void FireEnemy::SyncStopPepperAttack() {
    EndBreath();
}

void FireEnemy::DoOnDeath() {
    steps = {};
    EndBreath();
    MatrixMovingEnemies::DoOnDeath();
}

void FireEnemy::PlayDeathAnimation() {
    MatrixMovingEnemies::PlayDeathAnimation();
    animator->SetTrigger("Death");
    Sound::Play("Enemy_Animation_Die2");
}

void PepperFireDamage::OnFirstFrame() {
    _fireEnemy = object->GetInParents<FireEnemy>();
}

void PepperFireDamage::OnTriggerEnter(Collider* other) {
    const std::string& tag = other->object->tag;
    bool isPlayer = tag == "Player" || tag == "FakePlayer" || tag == "PlayerCoopFake";
    if (!isPlayer || !_fireEnemy || _fireEnemy->Stats()->CurrentHP <= 0) return;
    float duration = _fireEnemy->FireDuration;
    int ticks = _fireEnemy->FireTicks;
    auto burn = std::make_shared<BlazeDamage>(_fireEnemy->Stats()->CurrentDamage / ticks,
                                              duration / float(ticks), duration);
    other->object->Get<PlayerBehavior>()->OnTakeDamage(burn, _fireEnemy, true);
    SceneObject* flames = ParticleManager::ShowAt(
        "PlayerBlazeDamageEffect", other->object->Position() + Vector3{0, 0.5f, 0}, duration);
    if (flames) flames->SetParent(other->object);
}
