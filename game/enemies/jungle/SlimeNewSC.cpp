#include "game/enemies/jungle/SlimeNewSC.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(SlimeNewSC, MatrixMovingEnemies, RoverBody, Wheels, WheelsSpeed, RotateRoverBodyXAxisAngle,
         RotateRoverBodyXAxisSpeed, Stop, TriggersInside, RevUp)
MASTER_CALLS(SlimeNewSC, SyncRushTilt)

void SlimeNewSC::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Vector3 from = LevelToMatrix::Instance->StartPosition->Position(),
            to = LevelToMatrix::Instance->EndPosition->Position();
    _startPos = {(to.x - std::abs(from.x)) / 2, 0, (to.z - std::abs(from.z)) / 2};
}

void SlimeNewSC::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    bool isDriving = _startRotate && !IsHeld();
    LeanTowards(*RoverBody, isDriving ? RotateRoverBodyXAxisAngle : 0,
                RotateRoverBodyXAxisSpeed * FrameTime());
    if (!isDriving) return;
    Wheels->SetLocalRotation(Wheels->LocalRotation() *
                             Quaternion::Euler(WheelsSpeed * FrameTime(), 0, 0));
    TurnTowards(*object, _lookDirection, _rotationSpeed * FrameTime());
}

void SlimeNewSC::WindUp(Vector3 goal) {
    animator->SetBool("Ram", true);
    TurnTowards(*object, FlatDirection(object->Position(), goal), _rotationSpeed * FrameTime());
}

void SlimeNewSC::Drive(Vector3 goal) {
    animator->SetBool("Ram", false);
    _destinationPosition = goal;
    StartMove();
    Share("SyncRushTilt", {true, FlatDirection(object->Position(), goal)});
}

void SlimeNewSC::Rest() {
    animator->SetBool("Ram", false);
    StopMove();
    if (_startRotate) Share("SyncRushTilt", {false, _lookDirection});
}

void SlimeNewSC::SyncRushTilt(bool isDriving, Vector3 lookDirection) {
    _startRotate = isDriving;
    _lookDirection = lookDirection;
    if (isDriving) Sound::PlayOn("Rush_Move", object);
}

void SlimeNewSC::RevUp() {
    Sound::PlayOn("Rush_Rev", object);
}

void SlimeNewSC::Move() {
    StepTowards(*object, _destinationPosition, StepLength());
}
