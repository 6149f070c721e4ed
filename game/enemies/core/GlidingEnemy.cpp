#include "game/enemies/core/GlidingEnemy.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"

DESCRIBE(GlidingEnemy, NonMatrixMovingEnemies)
DESCRIBE(GlideTask, TreeTask, TimeDurationMin, TimeDurationMax, RotationSpeed, Margin)
DESCRIBE(StrollTask, GlideTask, Distance)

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
    enemy->SetRotationSpeed(RotationSpeed);
    Vector3 position = ChoosePlace();
    enemy->GetRandomXandZ(position.x, position.z);
    enemy->StartMove();
}

Vector3 GlideTask::ChoosePlace() const {
    return Spot(Arena(Margin)).Choose();
}

Vector3 StrollTask::ChoosePlace() const {
    return Spot(Arena(3, 3, 4, 4)).AwayFrom(object->Position().Flat(), Distance).Choose();
}
