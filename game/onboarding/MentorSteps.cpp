#include "game/onboarding/MentorSteps.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/MentorBullet.h"
#include "game/settings/BenchmarkSC.h"
#include "game/stage/StagePause.h"

DESCRIBE(TutorialMentorMove, Tutorial, Destination)
DESCRIBE(TutorialMentorRotate, Tutorial, LookAt)
DESCRIBE(TutorialMentorShoot, Tutorial, Bullet, ShootsOn)

static SceneObject& MentorObject() {
    return *Mentor::Instance->object;
}

static void TurnTo(Quaternion goal) {
    MentorObject().SetRotation(
        Slerp(MentorObject().Rotation(), goal, Mentor::Instance->RotateSpeed * FrameTime()));
}

void FireMentorBullet(const Template<MentorBullet>& bulletTemplate) {
    const SceneObject& muzzle = *Mentor::Instance->BulletSpawnerPos;
    if (MentorBullet* bullet = Create(bulletTemplate, muzzle.Position(), muzzle.Rotation()))
        bullet->SetDamage(Mentor::Instance->Damage);
    Mentor::Instance->Animator->Play("ShootState", 1);
}

void TutorialMentorMove::OnFirstFrame() {
    if (BenchmarkSC::Instance) BenchmarkSC::Instance->DeleteBenchmark();
}

void TutorialMentorMove::DoTutorial() {
    target = {Destination.x, MentorObject().Position().y, Destination.y};
    isOn = true;
}

void TutorialMentorMove::OnFrame() {
    if (!isOn) return;
    bool isPaused = IsStagePaused();
    Mentor::Instance->Animator->SetBool("Run", !isPaused);
    if (isPaused) return;
    Vector3 direction = target - MentorObject().Position();
    if (direction.Length() > 0) TurnTo(Quaternion::Look(direction));
    MentorObject().SetPosition(
        MoveTowards(MentorObject().Position(), target, Mentor::Instance->MoveSpeed * FrameTime()));
    if (Distance(MentorObject().Position(), target) > 0) return;
    Mentor::Instance->Animator->SetBool("Run", false);
    FinishStep();
}

void TutorialMentorRotate::DoTutorial() {
    Vector3 position = MentorObject().Position();
    target = Quaternion::Look(Vector3{LookAt.x, position.y, LookAt.y} - position);
    isOn = true;
}

void TutorialMentorRotate::OnFrame() {
    if (!isOn || IsStagePaused()) return;
    TurnTo(target);
    if (Angle(MentorObject().Rotation(), target) > 2) return;
    FinishStep();
}

void TutorialMentorShoot::DoTutorial() {
    ChooseEnemy();
    if (ShootsOn) FinishStep();
    isOn = true;  // even after FinishStep, which clears it
}

// Picks the enemy he has to turn least to face.
void TutorialMentorShoot::ChooseEnemy() {
    float smallestAngle = std::numeric_limits<float>::infinity();
    for (SceneObject* other : Scenes::FindAllByTag("Enemy")) {
        float angle =
            Angle(MentorObject().Forward(), other->Position() - MentorObject().Position());
        if (angle >= smallestAngle) continue;
        smallestAngle = angle;
        enemy = other;
    }
}

void TutorialMentorShoot::OnFrame() {
    if (!isOn || IsStagePaused()) return;
    if (!enemy && ShootsOn) ChooseEnemy();
    if (!enemy) {
        isOn = false;
        if (!ShootsOn) FinishStep();
        return;
    }
    TurnTo(Quaternion::Look(enemy->Position() - MentorObject().Position()));
    if ((untilShot -= FrameTime()) > 0) return;
    FireMentorBullet(Bullet);
    untilShot = Mentor::Instance->FireRate;
}
