#include "game/enemies/jungle/SniperEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/Line.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(SniperEnemy, MatrixMovingEnemies, BulletSpawnPosition, SniperBullet, Indicator)
MASTER_CALLS(SniperEnemy, SetIsAming, SyncBullet)

void SniperEnemy::OnFrame() {
    if (_isAiming) {
        if (IsOwner() && !HoldsAim && !IsHeld()) TurnToTarget();
        DrawLine();
    }
    MatrixMovingEnemies::OnFrame();
}

void SniperEnemy::OnDestroy() {
    aimingSound.Stop();
    MatrixMovingEnemies::OnDestroy();
}

void SniperEnemy::TurnToTarget() {
    if (!_target) _target = FindClosestVisiblePlayer();
    if (_target)
        TurnTowards(*object, (_target->Position() - object->Position()).Flat(),
                    agent->turningSpeed * FrameTime());
}

void SniperEnemy::DrawLine() {
    constexpr float maxDistance = 500;
    constexpr uint32_t obstacles = AllWalls | LayerMask(Parameters::LevelGateLighting);
    Vector3 muzzle = BulletSpawnPosition->Position(), direction = BulletSpawnPosition->Forward();
    // Starts from the middle of the enemy, because the muzzle may be inside a wall.
    Vector3 from = object->Position().Flat() + Vector3{0, muzzle.y, 0};
    auto wall = Physics::Raycast(from, direction, maxDistance, obstacles);
    Vector3 end = wall ? wall->point : from + direction * maxDistance;
    Indicator->StretchTo(end);
    Indicator->object->GetInChildren<Line>(true)->points = {muzzle, end};
}

void SniperEnemy::StartAiming() {
    if (!_isAiming) Share("SetIsAming", {true});
}

void SniperEnemy::StopAiming() {
    if (_isAiming) Share("SetIsAming", {false});
}

void SniperEnemy::SetIsAming(bool isAiming) {
    _isAiming = isAiming;
    HoldsAim = false;
    animator->SetBool("Flare", isAiming);
    Indicator->object->SetActive(isAiming);
    aimingSound.Stop();
    if (!isAiming) return;
    DrawLine();
    aimingSound = Sound::PlayOn("Hunter_shoot", object);
}

void SniperEnemy::Attack() {
    StopAttack();
    Share("SyncBullet");
}

void SniperEnemy::SyncBullet() {
    Shoot(*this, SniperBullet, {BulletSpawnPosition},
          {.flash = "Shoot", .sound = "Hunter_Crack", .threat = "Hunter_Bullet"});
}
