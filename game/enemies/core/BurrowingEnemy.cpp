#include "game/enemies/core/BurrowingEnemy.h"

#include "engine/Clock.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/combat/Steering.h"
#include "game/multiplayer/PoseMirror.h"

DESCRIBE(BurrowingEnemy, MatrixMovingEnemies, BeneathGround, HideSpeed, HideCollider, ShowCollider)
DESCRIBE(BuryTask, TreeTask, TimerMin, TimerMax)
DESCRIBE(SurfaceTask, TreeTask, Timer)

void BurrowingEnemy::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Collider = object->Get<class Collider>();
}

void BurrowingEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (IsAlive() && IsOwner() && !IsDead && !IsHeld()) Dig();
}

bool BurrowingEnemy::IsDigging() const {
    return animator->GetBool("DigIn");
}

// A restarted tree may find it already underground.
void BurrowingEnemy::StartHiding() {
    StopAttack();
    if (IsDigging()) return;
    HideFinished = false;
    timeToDig = 1.3f;
    animator->SetBool("DigIn", true);
    ShareDigging(true);
}

void BurrowingEnemy::StopHiding() {
    timeToDig = 1;
    animator->SetBool("DigIn", false);
    ShareDigging(false);
}

void BurrowingEnemy::Dig() {
    timeToDig -= FrameTime();
    if (timeToDig > 0) return;
    Vector3 goal = object->Position().Flat();
    if (IsDigging()) goal.y = -BeneathGround;
    StepTowards(*object, goal, BeneathGround * HideSpeed * FrameTime());
    HideFinished = IsDigging() && object->Position() == goal;
}

void BurrowingEnemy::JumpTo(Vector3 position) {
    object->Get<PoseMirror>()->JumpTo(position);
}

void BurrowingEnemy::SetBuried(bool isBuried) {
    IsHidden = isBuried;
    Collider->SetEnabled(!isBuried);
    AtPosition = !isBuried;
    if (EnemyHealthUI* bar = HealthBar()) isBuried ? bar->Hide() : bar->Show();
}

// Poison may kill it underground, but what it leaves behind belongs on the surface.
void BurrowingEnemy::DoOnDeath() {
    object->SetPosition(object->Position().Flat());
    MatrixMovingEnemies::DoOnDeath();
}
