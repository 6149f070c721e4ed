#include "game/enemies/jungle/Drone.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Drone, NonMatrixMovingEnemies, StrafingTimer, StrafingSpeed, BodyToRotate,
         boosterParticles, _attackHeightCurve, _attackRotationCurve, BackOffSound)
ANYBODY_CALLS(Drone, SyncStopRotatingBodyXAxis)
MASTER_CALLS(Drone, AttackEffect, SyncStartRotatingBodyXAxis, SyncStopStrafeingRPC,
             SyncStrafeingStartRPC)

void Drone::CheckContent(ContentReport& report) const {
    report.Check(_attackHeightCurve.keys.size() >= 2, "_attackHeightCurve needs two keys or more");
}

void Drone::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    _resetStrafingTimer = StrafingTimer;
    height = _attackHeightCurve.At(0);
}

void Drone::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    Dip();
    if (Strafe)
        Retreat();
    else if (_moveBack)
        object->SetPosition(object->Position() - object->Forward() * StepLength());
    if (IsOwner()) object->SetPosition(Arena(0.4f).Clamp(object->Position()));
    Vector3 position = BodyToRotate->LocalPosition();
    BodyToRotate->SetLocalPosition({position.x, height, position.z});
    BodyToRotate->SetLocalRotation(Quaternion::Euler(pitch, 0, _bodyRotationZ));
}

void Drone::Dip() {
    constexpr float blendSpeed = 5, finalSpeed = 4;
    float blend = blendSpeed * FrameTime();
    if (!_isRotatingBodyXAxis) {
        _timeSinceCurveStarted = 0;
        height = Lerp(height, _attackHeightCurve.At(0), blend);
        pitch = Lerp(pitch, _attackRotationCurve.At(0), blend);
        return;
    }
    float& speed = Stats()->MovementSpeed;
    if (_timeSinceCurveStarted >= _attackHeightCurve.keys[1].time)
        speed = Lerp(speed, finalSpeed, blend);
    height = _attackHeightCurve.At(_timeSinceCurveStarted);
    pitch = _attackRotationCurve.At(_timeSinceCurveStarted);
    _timeSinceCurveStarted += FrameTime();
}

void Drone::Bank(Vector3 direction) {
    constexpr float maxTilt = 40, deadZone = 0.05f;
    float side = Dot(object->Right(), direction);
    float targetTilt = side >= deadZone ? -maxTilt : side <= -deadZone ? maxTilt : 0;
    _bodyRotationZ = Lerp(_bodyRotationZ, targetTilt, 3 * FrameTime());
}

Vector3 Drone::RetreatPoint() const {
    return {5, 0, 0};
}

void Drone::Retreat() {
    Stats()->MovementSpeed = StrafingSpeed;
    Vector3 direction = FlatDirection(object->Position(), RetreatPoint());
    if (IsOwner()) {
        TurnTowards(*object, direction, 300 * FrameTime());
        object->SetPosition(object->Position() + object->Forward() * StepLength());
    }
    Bank(direction);
    StrafingTimer -= FrameTime();
    if (StrafingTimer > 0) return;
    Strafe = false;
    StrafingTimer = _resetStrafingTimer;
    StopAttack();
    StopRotateBodyXAxis();
}

void Drone::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "StaticWalls") Strafe = NearStaticWall = true;
}

void Drone::SetTarget(SceneObject* target) {
    _target = target;
    WarnBot(*object, "Buzz_Collision", target);
}

void Drone::SetMovementSpeed(float speed) {
    Stats()->MovementSpeed = speed;
}

void Drone::Move() {
    if (Strafe) return;
    if (!_target) _target = FindClosestVisiblePlayer();
    if (!_target) return;
    constexpr float distance = 1.5f;
    Vector3 position = _target->Position(), direction = FlatDirection(object->Position(), position);
    StepTowards(*object, position - direction * distance, StepLength());
    TurnTowards(*object, direction, _rotationSpeed * FrameTime());
    Bank(direction);
    KeepApart();
}

void Drone::Attack() {
    if (!_boosterEffectActive) Share("AttackEffect");
    if (Strafe) return;
    Vector3 direction = _attackDirection.Normalized().Flat();
    TurnTowards(*object, direction, _rotationSpeed * FrameTime());
    object->SetPosition(object->Position() + direction * StepLength());
}

void Drone::AttackEffect() {
    _boosterEffectActive = true;
    StartRoutine(BurnBooster());
}

Routine Drone::BurnBooster() {
    for (float timeLeft = 1; timeLeft > 0; timeLeft -= FrameTime()) {
        for (auto& flame : boosterParticles)
            if (!flame->IsPlaying()) flame->Play();
        co_await NextFrame();
    }
    _boosterEffectActive = false;
}

void Drone::SetMovingBack(bool isMovingBack) {
    _moveBack = isMovingBack;
    animator->SetBool("BackOff", isMovingBack);
}

void Drone::BackOffSound() {
    Sound::PlayOn("Buzz_Attack", object);
}

void Drone::StartStrafing() {
    SendToOthers("SyncStrafeingStartRPC");
    Strafe = true;
}

void Drone::StopStrafing() {
    SendToOthers("SyncStopStrafeingRPC");
    Strafe = NearStaticWall = false;
}

void Drone::StartRotateBodyXAxis() {
    SendToOthers("SyncStartRotatingBodyXAxis");
    _isRotatingBodyXAxis = true;
}

void Drone::StopRotateBodyXAxis() {
    if (std::exchange(_isRotatingBodyXAxis, false)) SendToOthers("SyncStopRotatingBodyXAxis");
}
