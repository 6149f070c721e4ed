#include "game/enemies/core/WalkTask.h"

#include "engine/Random.h"
#include "game/combat/Steering.h"
#include "game/stage/Roster.h"

DESCRIBE(WalkTask, TreeTask, MovementDirection, TilesToMoveMin, TilesToMoveMax, TimeIfStuck,
         ChaseChance, Reach)
DESCRIBE(AgentTask, WalkTask, Distance, RotationSpeed)
DESCRIBE(StepTask, WalkTask, RotationSpeed)
DESCRIBE(TurnTask, TreeTask, RotationSpeed, Reach)

void WalkTask::OnAwake() {
    EnemyTask::OnAwake();
    enemy->SetMovementDirection(MovementDirection);
}

Vector3 WalkTask::ChooseDestination() {
    bool isChasing = ChaseChance > 0 && Chance().Range(0.0f, 1.0f) < ChaseChance;
    if (SceneObject* player = isChasing ? enemy->FindClosestPlayer() : nullptr)
        return enemy->CalculateChaseDestination(*player, TilesToMoveMax, OverObstacleMove::No);
    return enemy->CalculateDestination(TilesToMoveMin, TilesToMoveMax, OverObstacleMove::No);
}

void WalkTask::OnStart() {
    timeLeft = TimeIfStuck;
    destination = ChooseDestination();
    Go();
}

// Keeps enemies that have reached a player from bunching up.
static bool StandsAlone(const SceneObject& enemy) {
    constexpr float minDistance = 1.5f;
    return !Roster::Present ||
           std::ranges::none_of(Roster::Present->EnemyDictionary, [&](auto& entry) {
               const SceneObject* other = entry.first.Get();
               return other && other != &enemy && IsAt(*other, enemy.Position(), minDistance);
           });
}

bool WalkTask::IsDone() {
    if (IsAt(*object, destination, Tolerance())) return true;
    SceneObject* player = Reach > 0 ? enemy->FindClosestPlayer() : nullptr;
    return player && IsAt(*object, player->Position(), Reach) && StandsAlone(*object);
}

void AgentTask::Go() {
    enemy->SetRotationSpeed(RotationSpeed);
    enemy->SetDestination(destination);
}

void AgentTask::OnEnd() {
    enemy->SetDestination(object->Position());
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
    if (target && !IsAt(*object, target->Position(), Reach)) target = nullptr;
    if (target) direction = FlatDirection(object->Position(), Aim());
}

TaskStatus TurnTask::OnTick() {
    if (!target) return TaskStatus::Failure;
    TurnTowards(*object, direction, RotationSpeed * TickInterval());
    return Faces(*object, direction, Tolerance()) ? TaskStatus::Success : TaskStatus::Running;
}
