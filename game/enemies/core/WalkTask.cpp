#include "game/enemies/core/WalkTask.h"

#include "engine/Random.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/Steering.h"

DESCRIBE(WalkTask, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax, TimeIfStuck,
         ChaseChance)
DESCRIBE(StepTask, WalkTask)
DESCRIBE(TurnTask, TreeTask, RotationSpeed)

void WalkTask::OnAwake() {
    EnemyTask::OnAwake();
    enemy->SetMovementDirection(MovementDirection);
}

Vector3 WalkTask::ChooseDestination() {
    bool isChasing = ChaseChance > 0 && Chance().Range(0.0f, 1.0f) < ChaseChance;
    if (SceneObject* player = isChasing ? enemy->FindClosestPlayer() : nullptr)
        return enemy->CalculateChase(*player, TilesToMoveMax, OverObstacleMove::No);
    return enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
}

void WalkTask::OnStart() {
    timeLeft = TimeIfStuck;
    destination = ChooseDestination();
    Go(destination);
}

TaskStatus WalkTask::OnTick() {
    timeLeft -= TickInterval();
    bool isThere = Distance(object->Position(), destination) < Tolerance();
    if (timeLeft > 0 && !isThere) return TaskStatus::Running;
    Arrive();
    return TaskStatus::Success;
}

void StepTask::OnStart() {
    WalkTask::OnStart();
    direction = FlatDirection(object->Position(), destination);
}

TaskStatus StepTask::OnTick() {
    if (float step = enemy->StepLength(); step > 0) {
        TurnTowards(*object, direction, TurnSpeed() * TickInterval());
        StepTowards(*object, destination, step);
    }
    return WalkTask::OnTick();
}

void TurnTask::OnStart() {
    target = ChooseTarget();
    if (target) direction = FlatDirection(object->Position(), Aim());
}

TaskStatus TurnTask::OnTick() {
    if (!target) return TaskStatus::Failure;
    if (enemy->Stats()->State != CharacterState::Stun)
        TurnTowards(*object, direction, RotationSpeed * TickInterval());
    return Faces(*object, direction, Tolerance()) ? TaskStatus::Success : TaskStatus::Running;
}
