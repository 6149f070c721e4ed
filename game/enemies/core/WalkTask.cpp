#include "game/enemies/core/WalkTask.h"

#include "engine/Random.h"

DESCRIBE(WalkTask, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax, TimeIfStuck,
         ChaseChance)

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
