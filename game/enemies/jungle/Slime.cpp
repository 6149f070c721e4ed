#include "game/enemies/jungle/Slime.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/ways/Agent.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/Steering.h"

DESCRIBE(Slime, MatrixMovingEnemies, RoverBody, RotateRoverBodyXAxisAngle,
         RotateRoverBodyXAxisSpeed)

void Slime::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    _previousPosition = object->Position();
}

void Slime::OnFrame() {
    ArrivedAtDestination = StartMoving && agent->RemainingDistance() > _previousFrameDistance;
    MatrixMovingEnemies::OnFrame();
    LeanTowards(*RoverBody, _startRotate ? RotateRoverBodyXAxisAngle : 0,
                RotateRoverBodyXAxisSpeed * FrameTime());
    if (StartMoving) _previousFrameDistance = Distance(object->Position(), Destination);
    WatchProgress();
}

void Slime::WatchProgress() {
    constexpr float tooLong = 0.75f, nothing = 1e-5f;
    bool hasMoved = Distance(object->Position(), _previousPosition) > nothing;
    _timer = hasMoved ? 0 : _timer + FrameTime();
    if (_timer > tooLong) IsStuck = true;
    _previousPosition = object->Position();
}

void Slime::SetDestination(Vector3 destination) {
    MatrixMovingEnemies::SetDestination(destination);
    _previousFrameDistance = Distance(object->Position(), Destination);
}

void Slime::Gather() {
    animator->SetTrigger("Ram");
}

void Slime::TurnTo(Vector3 place, float seconds) {
    if (Stats()->State != CharacterState::Stun)
        TurnTowards(*object, FlatDirection(object->Position(), place),
                    agent->turningSpeed * seconds);
}

void Slime::Drive(Vector3 destination) {
    SetDestination(destination);
    StartMove();
    _startRotate = true;
}

void Slime::Rest() {
    StopMove();
    _startRotate = false;
}

void Slime::StartMove() {
    MatrixMovingEnemies::StartMove();
    agent->isStopped = false;
}

void Slime::StopMove() {
    MatrixMovingEnemies::StopMove();
    _resetVelocity = std::exchange(agent->velocity, {});
    agent->isStopped = true;
}

void Slime::ContinueMove() {
    StartMove();
    agent->velocity = _resetVelocity;
}

Vector3 Slime::GetStartPosiition() {
    return Spot(Arena(3, 3, 6, 4)).Choose();
}

void Slime::WriteState(Values& state) const {
    state = {_startRotate};
}

void Slime::ReadState(const Values& state) {
    _startRotate = *state[0].As<bool>();
}
