#include "game/enemies/army_wizard/SpiderEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/EnemyTask.h"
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

class SpiderEnemyMoveAction : public EnemyTask<SpiderEnemy> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float DistanceFromDestination = 0.1f;
    float RotationSpeeed = 360;
    float TimeIfStuck = 4;

private:
    void OnAwake() override {
        EnemyTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
        enemy->_rotationSpeed = RotationSpeeed;
    }
    void OnStart() override {
        timeLeft = TimeIfStuck;
        _destination =
            enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
        enemy->SetDestinationPosition(_destination);
        enemy->StartMove();
    }
    TaskStatus OnUpdate() override {
        if (IsStagePaused()) {
            if (HasJustPaused()) enemy->StopMove();
            return TaskStatus::Running;
        }
        if (HasJustResumed()) enemy->StartMove();
        timeLeft -= TickInterval();
        bool isThere = Distance(object->Position(), _destination) < DistanceFromDestination;
        if (timeLeft > 0 && !isThere) return TaskStatus::Running;
        enemy->StopMove();
        return TaskStatus::Success;
    }

    Vector3 _destination;
    float timeLeft = 0;
};

DESCRIBE(SpiderEnemyMoveAction, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax,
         DistanceFromDestination, RotationSpeeed, TimeIfStuck)
