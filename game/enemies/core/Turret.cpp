#include "game/enemies/core/Turret.h"

#include "engine/Clock.h"
#include "game/combat/Steering.h"

DESCRIBE(AimTask, TreeTask, RotationSpeed)

bool Turret::IsAimed() const {
    return Faces(TurningPart(), _targetDirection);
}

void Turret::Move() {
    TurnTowards(TurningPart(), _targetDirection, _rotationSpeed * FrameTime());
}

void AimTask::OnStart() {
    target = enemy->FindClosestPlayer();
    if (!target) return;
    enemy->SetRotationSpeed(RotationSpeed);
    enemy->SetTarget(target.Get());
    enemy->StartMove();
}

TaskStatus AimTask::OnTick() {
    if (!target) return TaskStatus::Failure;
    return enemy->IsAimed() ? TaskStatus::Success : TaskStatus::Running;
}
