#include "game/enemies/city/Chapter_04EnemyThree.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/GameSettings.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Ch_04EnemyThreeBullet, StraightShot, Smoothness)
DESCRIBE(Chapter_04EnemyThree, GlidingEnemy, BodyToRotate, SpawnPos, HeightCurve, RotationCurve,
         TimeToHang, TimeForFirstShoot, TimeToShoot, MaxAngleToShoot, WallHitedSpeed,
         WallHitedTimer, Ch_04EnemyThreeBullet)
MASTER_CALLS(Chapter_04EnemyThree, InstantiateBullet)

void Ch_04EnemyThreeBullet::SetPlayerDir(Vector3 position) {
    _finalDirToTargetPos = (position - object->Position()).Normalized();
}

void Ch_04EnemyThreeBullet::OnFirstFrame() {
    StraightShot::OnFirstFrame();
    TurnTowards(*object, _finalDirToTargetPos.Flat(), 180);
}

void Ch_04EnemyThreeBullet::Fly() {
    float fraction = std::min(Smoothness * FrameTime(), 1.0f);
    TurnTowards(*object, Lerp(object->Forward(), _finalDirToTargetPos, fraction), 180);
    StraightShot::Fly();
    if (object->Position().y > 0) return;
    ExplosionEffectForBullet();
    object->Destroy();
}

void Chapter_04EnemyThree::CheckContent(ContentReport& report) const {
    report.Check(!HeightCurve.keys.empty(), "HeightCurve is missing");
}

void Chapter_04EnemyThree::OnFirstFrame() {
    GlidingEnemy::OnFirstFrame();
    _wallHitedTimer = WallHitedTimer;
    _timeToShoot = TimeForFirstShoot;
}

void Chapter_04EnemyThree::OnFrame() {
    GlidingEnemy::OnFrame();
    if (!IsAlive()) return;
    AnimateDive();
    if (!IsOwner() || IsDead || IsHeld()) return;
    if (WallHit)
        Recover();
    else if (_moveBack)
        object->SetPosition(object->Position() - object->Forward() * StepLength());
    object->SetPosition(Arena(0.4f).Clamp(object->Position()));
}

// Runs on both clients. A pause restarts the dive.
void Chapter_04EnemyThree::AnimateDive() {
    bool isDiving = animator->GetBool(AttackParameter) && !IsHeld();
    _timeSinceCurveStarted = isDiving ? _timeSinceCurveStarted + FrameTime() : 0;
    if (IsHeld()) return;
    constexpr float maxSpeed = 5,
                    maxTurnSpeed = 400;  // limits for recovering from an interrupted dive
    Vector3 position = BodyToRotate->LocalPosition();
    position.y = HeightCurve.At(_timeSinceCurveStarted);
    BodyToRotate->SetLocalPosition(
        MoveTowards(BodyToRotate->LocalPosition(), position, maxSpeed * FrameTime()));
    LeanTowards(*BodyToRotate, RotationCurve.At(_timeSinceCurveStarted),
                maxTurnSpeed * FrameTime());
}

void Chapter_04EnemyThree::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "StaticWalls" && IsOwner()) WallHit = true;
}

// Returns towards the middle; in multiplayer it stays in place.
void Chapter_04EnemyThree::Recover() {
    constexpr Vector3 middle{5, 0, 0};
    SetMovementSpeed(WallHitedSpeed);
    if (GameSettings::IsSinglePlayer()) {
        TurnTowards(*object, FlatDirection(object->Position(), middle),
                    _rotationSpeed * FrameTime());
        object->SetPosition(object->Position() + object->Forward() * StepLength());
    }
    _wallHitedTimer -= FrameTime();
    if (_wallHitedTimer > 0) return;
    WallHit = false;
    _wallHitedTimer = WallHitedTimer;
    StopAttack();
}

void Chapter_04EnemyThree::SetMovementSpeed(float speed) {
    Stats()->MovementSpeed = speed;
}

void Chapter_04EnemyThree::Move() {
    if (WallHit) return;
    GlidingEnemy::Move();
    KeepApart();
}

void Chapter_04EnemyThree::Attack() {
    if (WallHit) return;
    if (_timeSinceCurveStarted >= TimeToHang)
        object->SetPosition(object->Position() + object->Forward() * StepLength());
    _timeToShoot -= FrameTime();
    if (_timeToShoot > 0) return;
    _timeToShoot = TimeToShoot;
    ShootAhead();
}

void Chapter_04EnemyThree::StopAttack() {
    GlidingEnemy::StopAttack();
    _timeToShoot = TimeForFirstShoot;
}

void Chapter_04EnemyThree::ShootAhead() {
    if (!_target) return;
    Vector3 position = _target->Position();
    if (Faces(*object, FlatDirection(object->Position(), position), MaxAngleToShoot))
        Share("InstantiateBullet", {SpawnPos->Position(), position});
}

void Chapter_04EnemyThree::InstantiateBullet(Vector3 from, Vector3 target) {
    auto* bullet = static_cast<::Ch_04EnemyThreeBullet*>(Shoot(*this, Ch_04EnemyThreeBullet, from,
                                                               object->Rotation(),
                                                               {.flash = "MortarShoot",
                                                                .sound = "CH_04Pigeon01_Attack",
                                                                .threat = "StukaBullet",
                                                                .impact = target}));
    if (bullet) bullet->SetPlayerDir(target);
}
