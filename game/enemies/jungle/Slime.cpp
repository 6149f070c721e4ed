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
    bool isPushed = Stats()->Knockback == 0;  // doesn't count as arriving
    ArrivedAtDestination =
        StartMoving && !isPushed && agent->RemainingDistance() > _previousFrameDistance;
    MatrixMovingEnemies::OnFrame();
    if (!IsHeld())
        LeanTowards(*RoverBody, _startRotate ? RotateRoverBodyXAxisAngle : 0,
                    RotateRoverBodyXAxisSpeed * FrameTime());
    if (StartMoving) _previousFrameDistance = agent->RemainingDistance();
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
    _previousFrameDistance = agent->RemainingDistance();
}

void Slime::Gather(Vector3 place) {
    animator->SetBool("Ram", true);
    TurnTowards(*object, FlatDirection(object->Position(), place),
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
