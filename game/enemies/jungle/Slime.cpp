#include "game/enemies/jungle/Slime.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"

DESCRIBE(Slime, MatrixMovingEnemies, RoverBody, RotateRoverBodyXAxisAngle,
         RotateRoverBodyXAxisSpeed, RamSound, PlayRamSound)

void Slime::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    _previousPosition = object->Position();
}

void Slime::OnFrame() {
    bool isPushed = Stats()->Knockback == 0;  // the distance then grows although it hasn't arrived
    ArrivedAtDestination =
        StartMoving && !isPushed && agent->RemainingDistance() > _previousFrameDistance;
    MatrixMovingEnemies::OnFrame();
    if (!IsHeld())
        LeanTowards(*RoverBody, _startRotate ? RotateRoverBodyXAxisAngle : 0,
                    RotateRoverBodyXAxisSpeed * FrameTime());
    if (StartMoving) _previousFrameDistance = agent->RemainingDistance();
    CheckIfStuck();
}

void Slime::CheckIfStuck() {
    constexpr float maxIdleTime = 0.75f, minMovement = 1e-5f;
    bool hasMoved = Distance(object->Position(), _previousPosition) > minMovement;
    _timer = hasMoved ? 0 : _timer + FrameTime();
    if (_timer > maxIdleTime) IsStuck = true;
    _previousPosition = object->Position();
}

void Slime::SetDestination(Vector3 destination) {
    MatrixMovingEnemies::SetDestination(destination);
    _previousFrameDistance = agent->RemainingDistance();
}

void Slime::WindUp(Vector3 targetPosition) {
    animator->SetBool("Ram", true);
    TurnTowards(*object, FlatDirection(object->Position(), targetPosition),
                agent->turningSpeed * FrameTime());
}

void Slime::PlayRamSound() {
    Sound::PlayOn(RamSound, object);
}

void Slime::Drive(Vector3 destination) {
    animator->SetBool("Ram", false);
    SetDestination(destination);
    StartMove();
    _startRotate = true;
}

void Slime::Rest() {
    animator->SetBool("Ram", false);
    StopMove();
    _startRotate = false;
}

void Slime::StopMove() {
    MatrixMovingEnemies::StopMove();
    agent->velocity = {};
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
