#include "game/enemies/jungle/SpiderEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/WalkTask.h"
#include "game/multiplayer/FakeCoopPlayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/OneTimeSound.h"
#include "game/services/ParticleManager.h"
#include "game/stage/GameSettings.h"

DESCRIBE(SpiderEnemy, MatrixMovingEnemies, TimeToAttackWhenStay, BeetleMoveSound, SyncBettyMove)
DESCRIBE(BugEnemyFootstepEffect, Component, FootStepsRepeatRate)

void SpiderEnemy::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    contact.Begin(*this, TimeToAttackWhenStay);
    if (FakeCoopPlayer::Instance)
        FakeCoopPlayer::Instance->AddThreatToDictionary(object, "Beety", nullptr, {});
}

void SpiderEnemy::SetDestinationPosition(Vector3 destination) {
    _destination = destination;
    _lookDirection = (destination - object->Position()).Normalized().Flat();
}

void SpiderEnemy::BeetleMoveSound() {
    Sound::Play("Beetle_Move");
}

void SpiderEnemy::Move() {
    if (_lookDirection != Vector3{}) {
        Quaternion goal = Quaternion::Look(_lookDirection);
        object->SetRotation(RotateTowards(object->Rotation(), goal, _rotationSpeed * FrameTime()));
    }
    float step = Stats()->MovementSpeed * FrameTime() * float(Stats()->Knockback);
    object->SetPosition(MoveTowards(object->Position(), _destination, step));
}

void SpiderEnemy::ShowWalking(bool isWalking) {
    animator->SetBool("Walk", isWalking);
    if (std::exchange(_isWalking, isWalking) == isWalking || GameSettings::IsSinglePlayer()) return;
    PhotonNetworkExtension::RPC("SyncBettyMove", RpcTarget::Others, {isWalking}, photonView);
}

void SpiderEnemy::StartMove() {
    MatrixMovingEnemies::StartMove();
    ShowWalking(true);
}

void SpiderEnemy::StopMove() {
    MatrixMovingEnemies::StopMove();
    ShowWalking(false);
}

void SpiderEnemy::SyncBettyMove(bool isWalking) {
    animator->SetBool("Walk", isWalking);
    mirroredSteps = isWalking ? OneTimeSound::PlaySingleSound_Looped("Beetle_Move") : SoundLoop();
}

void SpiderEnemy::PlayDeathAnimation() {
    MatrixMovingEnemies::PlayDeathAnimation();
    animator->SetTrigger("Death");
    Sound::Play("Enemy_Animation_Die6");
}

Routine BugEnemyFootstepEffect::LeaveFootprints() {
    Ref<Animator> walker = object->GetInParents<Animator>();
    bool isRight = false, isWalking = false;
    for (;; co_await NextFrame()) {
        if (!std::exchange(isWalking, walker && walker->GetBool("Walk")) && isWalking)
            co_await Seconds(FootStepsRepeatRate);
        if (!isWalking) continue;
        Vector3 side = object->Right() * (isRight ? 0.3f : -0.3f);
        Vector3 place = object->Position() - object->Forward() * 0.2f + side;
        if (SceneObject* print = ParticleManager::ShowAt("Footstep", place, 2))
            print->SetRotation(Quaternion::Look(object->Forward()));
        isRight = !isRight;
        co_await Seconds(FootStepsRepeatRate);
    }
}

class SpiderEnemyMoveAction : public WalkTask {
public:
    float DistanceFromDestination = 0.1f;
    float RotationSpeeed = 360;

private:
    SpiderEnemy& Beety() const { return static_cast<SpiderEnemy&>(*enemy); }
    void OnAwake() override {
        WalkTask::OnAwake();
        Beety()._rotationSpeed = RotationSpeeed;
    }
    void Go(Vector3 destination) override {
        Beety().SetDestinationPosition(destination);
        enemy->StartMove();
    }
    void Halt() override { enemy->StopMove(); }
    void Arrive() override { enemy->StopMove(); }
    float Tolerance() const override { return DistanceFromDestination; }
};

DESCRIBE(SpiderEnemyMoveAction, WalkTask, DistanceFromDestination, RotationSpeeed)
