#include "game/enemies/core/GlidingEnemy.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/Steering.h"

DESCRIBE(GlidingEnemy, NonMatrixMovingEnemies)
DESCRIBE(GlideTask, TreeTask, TimeDurationMin, TimeDurationMax, RotationSpeed, Margin)

void GlidingEnemy::GetRandomXandZ(float x, float z) {
    NewPosition = {x, object->Position().y, z};
}

void GlidingEnemy::SetTarget(SceneObject* target) {
    _target = target;
    _destinationPosition = target->Position();
}

bool GlidingEnemy::AtDestination() const {
    return IsAt(*object, NewPosition);
}

void GlidingEnemy::Move() {
    TurnTowards(*object, FlatDirection(object->Position(), NewPosition),
                _rotationSpeed * FrameTime());
    StepTowards(*object, NewPosition, StepLength());
}

void GlideTask::OnStart() {
    timeLeft = Chance().Range(TimeDurationMin, TimeDurationMax);
    Area arena = Arena(Margin);
    enemy->SetRotationSpeed(RotationSpeed);
    enemy->GetRandomXandZ(Chance().Range(arena.from.x, arena.to.x),
                          Chance().Range(arena.from.z, arena.to.z));
    enemy->StartMove();
}
