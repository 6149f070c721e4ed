#include "game/enemies/core/WalkTask.h"

DESCRIBE(WalkTask, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax, TimeIfStuck)

void WalkTask::OnAwake() {
    EnemyTask::OnAwake();
    enemy->SetMovementDirection(MovementDirection);
}

void WalkTask::OnStart() {
    timeLeft = TimeIfStuck;
    destination = enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
    Go(destination);
}

TaskStatus WalkTask::OnUpdate() {
    if (IsStagePaused()) {
        if (HasJustPaused()) Halt();
        return TaskStatus::Running;
    }
    if (HasJustResumed()) Go(destination);
    timeLeft -= TickInterval();
    bool isThere = Distance(object->Position(), destination) < Tolerance();
    if (timeLeft > 0 && !isThere) return TaskStatus::Running;
    Arrive();
    return TaskStatus::Success;
}
