#include "game/bosses/city/Chapter_04BossFourPlanes.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/bosses/city/Chapter_04BossFourParent.h"
#include "game/bosses/city/Chapter_04BossFourShots.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04BossFourPlane, NonMatrixMovingEnemies, _bulletSpawnPos,
         Ch_04BossFourPlaneCornerBullet, PlaySound_AnimEvent)
MASTER_CALLS(Chapter_04BossFourPlane, SyncSpawnCornerBullets)
DESCRIBE(Chapter_04BossFourPlaneOne, Chapter_04BossFourPlane, _colliderForBird,
         _colliderForCircleAttack, _planeOneDropBulletSpawnPos, Ch_04BossFourPlaneOneDropedBullet,
         _timeToDropPlaneOneBulletMin, _timeToDropPlaneOneBulletMax, _offsetX, _offsetZ,
         PoopBoss_AnimEvent)
MASTER_CALLS(Chapter_04BossFourPlaneOne, SyncPoopAttack)
DESCRIBE(Chapter_04BossFourPlaneTwo, Chapter_04BossFourPlane, Ch_04BossFourPlaneTwoBullet,
         DistanceToKeep, ResetTimeForAttackPlaneTwo, TimeToRev, ResetAttackingTime,
         _planeTwoAccelarationRate, WallHitedTimer, MaxAngleToShoot, _angleForPlaneTwoBullets,
         _numOfBulletsForPlaneTwo, AimFan_AnimEvent, ShootFan_AnimEvent)
MASTER_CALLS(Chapter_04BossFourPlaneTwo, SyncPlaneTwoShooting)

// ---- Both ----

// Each plane has half of the boss's health, because the health bar shows the sum of both.
void Chapter_04BossFourPlane::OnCreate() {
    NonMatrixMovingEnemies::OnCreate();
    _bossSc = object->GetInParents<Chapter_04BossFourParent>();
    Stats()->MaxHealth = _bossSc->Stats()->MaxHealth / 2;
    object->Get<ProxyDamageControl>()->SetMainDamageControl(_bossSc->Stats()->DamageControl);
}

void Chapter_04BossFourPlane::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    const EnemyParameters& bossStats = *_bossSc->Stats();
    if (IsDead || !bossStats.ParametersInitialized) return;
    Stats()->CurrentHP = bossStats.CurrentHP / 2;
    Stats()->State = bossStats.State;
}

void Chapter_04BossFourPlane::DoOnDeath() {
    NonMatrixMovingEnemies::DoOnDeath();
    _bossSc->Die();
}

void Chapter_04BossFourPlane::DieAnimation() {
    _bossSc->object->Destroy();
}

void Chapter_04BossFourPlane::PlaySound_AnimEvent(std::string sound) {
    Sound::Play(sound);
}

void Chapter_04BossFourPlane::Pose(std::string_view name) {
    for (std::string_view pose : {"Poop", "Dash", "Dizzy", "Left", "Right", "Circle"})
        animator->SetBool(pose, pose == name);
}

void Chapter_04BossFourPlane::Arm() {
    animator->SetBool("Armed", true);
}

void Chapter_04BossFourPlane::Rest() {
    StopMove();
    Pose("");
    for (const char* lights : {"Armed", "Fans"}) animator->SetBool(lights, false);
}

bool Chapter_04BossFourPlane::SlideTo(Vector3 position, float speed) {
    position.y = object->Position().y;
    StepTowards(*object, position, speed * FrameTime());
    return IsAt(*object, position);
}

bool Chapter_04BossFourPlane::FlyTo(Vector3 position, Vector3 facing, float speed,
                                    float degreesPerSecond) {
    bool isThere = SlideTo(position, speed);
    Vector3 direction = isThere ? facing : (position - object->Position()).Flat();
    TurnTowards(*object, direction, degreesPerSecond * FrameTime());
    return isThere && Faces(*object, facing);
}

void Chapter_04BossFourPlane::ShootAhead() {
    const auto& bullet = *Original(Ch_04BossFourPlaneCornerBullet);
    Share("SyncSpawnCornerBullets",
          {_bulletSpawnPos->Position(), _bulletSpawnPos->Rotation().EulerAngles(),
           Chance().Range(bullet.MinSpeed, bullet.MaxSpeed)});
}

void Chapter_04BossFourPlane::SyncSpawnCornerBullets(Vector3 position, Vector3 angles,
                                                     float speed) {
    Projectile* shot = Shoot(*this, Ch_04BossFourPlaneCornerBullet, position,
                             Quaternion::Euler(angles), {.sound = "BossFour_PlaneTwoShooting"});
    if (shot) static_cast<StraightShot*>(shot)->Speed = speed;
}

// ---- The plump one ----

void Chapter_04BossFourPlaneOne::CheckContent(ContentReport& report) const {
    report.Check(_timeToDropPlaneOneBulletMin > 0.7f,
                 "_timeToDropPlaneOneBulletMin must be above 0.7, the length of the bomb's clip");
}

// Both clients can tell from the animation state whether the planes are linked.
void Chapter_04BossFourPlaneOne::OnFrame() {
    Chapter_04BossFourPlane::OnFrame();
    if (IsDead) return;
    bool isLinked = animator->State() == "Circle";
    _colliderForBird->SetEnabled(!isLinked);
    _colliderForCircleAttack->SetEnabled(isLinked);
}

// Avoids a course parallel to a wall, which would take it back and forth along one line.
void Chapter_04BossFourPlaneOne::StartWandering() {
    course = object->Forward();
    for (Vector3 axis : {Vector3::Forward(), Vector3::Right()})
        if (std::abs(Dot(course, axis)) > std::cos(5 * DegreesToRadians))
            course = Quaternion::Euler(0, 20, 0) * course;
    RandomizeDropTimer();
    StartMove();
}

void Chapter_04BossFourPlaneOne::RandomizeDropTimer() {
    _timeToDropPlaneOneBullet =
        Chance().Range(_timeToDropPlaneOneBulletMin, _timeToDropPlaneOneBulletMax);
}

void Chapter_04BossFourPlaneOne::Wander() {
    object->SetPosition(object->Position() + course * StepLength());
    TurnTowards(*object, course, RotationSpeed * FrameTime());
    Vector3 below = object->Position() - Vector3::Up();  // it flies higher than the walls
    if (auto wall = Physics::Raycast(below, course, RayDistanceFromWall, OuterWalls))
        course = Reflect(course, wall->normal);

    _timeToDropPlaneOneBullet -= FrameTime();
    if (_timeToDropPlaneOneBullet > 0) return;
    if (!Arena(_offsetX, _offsetX, _offsetZ, _offsetZ).Has(object->Position())) {
        _timeToDropPlaneOneBullet = _timeIfCantDropBombOnPos;
        return;
    }
    Pose("Poop");
    RandomizeDropTimer();
}

void Chapter_04BossFourPlaneOne::PoopBoss_AnimEvent() {
    if (!IsOwner()) return;
    Pose("");
    const SceneObject& hatch = *_planeOneDropBulletSpawnPos;
    Share("SyncPoopAttack", {hatch.Position(), hatch.Rotation().EulerAngles()});
}

void Chapter_04BossFourPlaneOne::SyncPoopAttack(Vector3 position, Vector3 angles) {
    Shoot(*this, Ch_04BossFourPlaneOneDropedBullet, position, Quaternion::Euler(angles),
          {.sound = "BossFour_DropedBullet"});
}

// ---- The slim one ----

void Chapter_04BossFourPlaneTwo::CheckContent(ContentReport& report) const {
    report.Check(_numOfBulletsForPlaneTwo >= 2, "_numOfBulletsForPlaneTwo must be at least 2");
}

Routine Chapter_04BossFourPlaneTwo::Follow() {
    Pose("");
    for (float timeLeft = ResetTimeForAttackPlaneTwo; timeLeft > 0; timeLeft -= FrameTime()) {
        co_await ActiveSeconds(FrameTime());
        SceneObject* player = FindClosestPlayer();
        if (!player) continue;
        Vector3 direction = FlatDirection(object->Position(), player->Position());
        TurnTowards(*object, direction, RotationSpeed * FrameTime());
        Vector3 position = player->Position() - direction * DistanceToKeep;
        position.y = object->Position().y;
        StepTowards(*object, position, StepLength());
    }
}

Routine Chapter_04BossFourPlaneTwo::Dash() {
    WallHitedPlaneTwo = false;
    _target = FindClosestPlayer();
    Pose("Dash");
    animator->SetBool("Fans", true);
    co_await ActiveSeconds(TimeToRev);
    float speed = 0;
    for (float timeLeft = ResetAttackingTime; timeLeft > 0 && !WallHitedPlaneTwo;
         timeLeft -= FrameTime()) {
        co_await ActiveSeconds(FrameTime());
        speed = std::min(speed + _planeTwoAccelarationRate * FrameTime(), Stats()->AttackSpeed);
        object->SetPosition(object->Position() + object->Forward() * (speed * FrameTime()));
        WallHitedPlaneTwo = WallAhead(*object, RayDistanceFromWall).has_value();
    }
}

Routine Chapter_04BossFourPlaneTwo::Recover() {
    constexpr Vector3 middle{5, 0, 0};
    Pose("Dizzy");
    animator->SetBool("Fans", false);
    for (float timeLeft = WallHitedTimer; timeLeft > 0; timeLeft -= FrameTime()) {
        co_await ActiveSeconds(FrameTime());
        TurnTowards(*object, FlatDirection(object->Position(), middle),
                    RotationSpeed * FrameTime());
        object->SetPosition(object->Position() + object->Forward() * StepLength());
    }
}

void Chapter_04BossFourPlaneTwo::AimFan_AnimEvent() {
    if (_target) aim = _target->Position();
}

void Chapter_04BossFourPlaneTwo::ShootFan_AnimEvent() {
    if (!IsOwner() || !_target) return;
    if (Angle(object->Forward(), FlatDirection(object->Position(), aim)) <= MaxAngleToShoot)
        Share("SyncPlaneTwoShooting", {_bulletSpawnPos->Position(), aim});
}

void Chapter_04BossFourPlaneTwo::SyncPlaneTwoShooting(Vector3 muzzle, Vector3 target) {
    Sound::Play("BossFour_PlaneTwoShooting");
    int step = _angleForPlaneTwoBullets / (_numOfBulletsForPlaneTwo - 1);
    int angle = -_angleForPlaneTwoBullets / 2;
    for (int i = 0; i < _numOfBulletsForPlaneTwo; ++i, angle += step) {
        Projectile* shot = Shoot(*this, Ch_04BossFourPlaneTwoBullet, muzzle, Quaternion());
        if (auto* bullet = dynamic_cast<Ch_04EBossFourPlaneTwoBullet*>(shot))
            bullet->SetPlayerDir(target, float(angle));
    }
}
