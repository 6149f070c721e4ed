#include "game/enemies/jungle/SpiderEnemy.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/WalkTask.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(SpiderEnemy, MatrixMovingEnemies, BeetleMoveSound)
MASTER_CALLS(SpiderEnemy, SyncBettyMove)
DESCRIBE(BugEnemyFootstepEffect, Component, FootStepsRepeatRate)

void SpiderEnemy::BeetleMoveSound() {
    if (!IsOwner()) return;  // other clients loop the sound instead
    SoundOptions step;
    step.isOnce = true;
    Sound::Play("Beetle_Move", step);
}

void SpiderEnemy::SyncBettyMove(bool isWalking) {
    bool isMirrored = !IsOwner();  // false once the host has left
    if (isMirrored) ShowMoving(isWalking);
    mirroredSteps =
        isMirrored && isWalking ? OneTimeSound::PlaySingleSound_Looped("Beetle_Move") : SoundLoop();
}

Routine BugEnemyFootstepEffect::LeaveFootprints() {
    Ref<Animator> animator = object->GetInParents<Animator>();
    bool isRight = false, isWalking = false;
    for (;; co_await NextFrame()) {
        if (!std::exchange(isWalking, animator && animator->GetBool("Walk")) && isWalking)
            co_await Seconds(FootStepsRepeatRate);
        if (!isWalking) continue;
        Vector3 side = object->Right() * (isRight ? 0.3f : -0.3f);
        Vector3 position = object->Position() - object->Forward() * 0.2f + side;
        if (SceneObject* print = ParticleManager::ShowAt("Footstep", position, 2))
            print->SetRotation(Quaternion::Look(object->Forward()));
        isRight = !isRight;
        co_await Seconds(FootStepsRepeatRate);
    }
}

class SpiderEnemyMoveAction : public StepTask {
public:
    float DistanceFromDestination = 0.1f;
    float RotationSpeeed = 360;

private:
    float Tolerance() const override { return DistanceFromDestination; }
    float TurnSpeed() const override { return RotationSpeeed; }
};

DESCRIBE(SpiderEnemyMoveAction, StepTask, DistanceFromDestination, RotationSpeeed)
