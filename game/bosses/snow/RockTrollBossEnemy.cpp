#include "game/bosses/snow/RockTrollBossEnemy.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(RockTrollBossEnemy, NonMatrixMovingEnemies, RockTrollBossParabolBullet,
         RockTrollBossSpiralBullet, RockTrollBossRocketBullet, BulletSpawnPosition,
         BulletSpiralSpawnPos, BodyToRotate, RockTrails, RightImpact, LeftImpact,
         RocketSpawnPositions, MaxNumOfBullets, SpiralTimer, TimeForSpiralBullets,
         TimeForNextRocket, XZOffsetForRockets)
DESCRIBE_MORE(RockTrollBossEnemy, RapidShootAnim, SpiralAttack, RocksAttackAnim, EventAttackSound,
              EventRotationAttackSound)
MASTER_CALLS(RockTrollBossEnemy, SyncRockTrollBossRollAtack, SyncRockTrollBossSpiralAttack,
             SyncRockTrollBossTarget)

void RockTrollBossEnemy::CheckContent(ContentReport& report) const {
    report.Check(RocketSpawnPositions.size() == 3,
                 "RocketSpawnPositions needs exactly three entries");
    report.Check(MaxNumOfBullets > 0 && TimeForSpiralBullets > 0,
                 "MaxNumOfBullets and TimeForSpiralBullets must be above 0");
}

void RockTrollBossEnemy::OnFirstFrame() {
    Turret::OnFirstFrame();
    Claim(*object, object->Position());
}

void RockTrollBossEnemy::OnFrame() {
    Turret::OnFrame();
    if (IsAlive() && isSpinning && !IsDead && !IsHeld()) Spin();
}

void RockTrollBossEnemy::SetTarget(SceneObject* target) {
    _targetDirection = FlatDirection(object->Position(), target->Position());
    _target = target;
    _numOfBullets = 0;
    SendToOthers("SyncRockTrollBossTarget", {GetViewId(target)});
}

void RockTrollBossEnemy::SyncRockTrollBossTarget(int view) {
    if (SceneObject* target = FindPlayerByViewId(view)) _target = target;
    _numOfBullets = 0;
}

void RockTrollBossEnemy::StartAttack() {
    Turret::StartAttack();
    bool isRapid = AttackType == RockTrollBossAttackTypes::RapidAttack;
    bool isSpiral = AttackType == RockTrollBossAttackTypes::SpiralAttack;
    animator->SetBool(isRapid ? "StartThrow" : isSpiral ? "Spiral" : "Rocks", true);
}

void RockTrollBossEnemy::StopAttack() {
    Turret::StopAttack();
    for (const char* pose : {"StartThrow", "Spiral", "Rocks"}) animator->SetBool(pose, false);
    if (isSpinning && IsOwner()) ShareSpin(false);
    StartRocksAttack = false;
    _numberOfRockets = 0;
}

void RockTrollBossEnemy::Attack() {
    switch (AttackType) {
        case RockTrollBossAttackTypes::RapidAttack:
            if (!_target) _target = FindClosestPlayer();
            if (_target)
                TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), 360);
            return;
        case RockTrollBossAttackTypes::SpiralAttack:
            if (isSpinning && (_spiralTimer -= FrameTime()) <= 0) StopAttack();
            return;
        case RockTrollBossAttackTypes::RocketAttack:
            if (StartRocksAttack) FireRockets();
            return;
    }
}

// ---- One fist after the other ----

void RockTrollBossEnemy::RapidShootAnim() {
    if (IsDead || _numOfBullets == MaxNumOfBullets) return;
    ++_numOfBullets;
    if (!_target) _target = FindClosestPlayer();
    if (_target) {
        constexpr float angle = 72;  // high enough to clear obstacles
        Vector3 place = _target->Position();
        Lob(*this, RockTrollBossParabolBullet, BulletSpawnPosition->Position(), place, angle,
            {.sound = "RockTrollBoss_Throws_Stones",
             .threat = "TheMountainRapid",
             .impact = place});
    }
    if (_numOfBullets == MaxNumOfBullets && IsOwner()) StopAttack();
}

// ---- Shots in all directions ----

void RockTrollBossEnemy::SpiralAttack() {
    if (!IsOwner() || !StartAttacking) return;
    _spiralTimer = SpiralTimer;
    _timeForSpiralBullets = TimeForSpiralBullets;
    ShareSpin(true);
}

void RockTrollBossEnemy::ShareSpin(bool isOn) {
    Share("SyncRockTrollBossSpiralAttack", {_rotationSpeed, _timeForSpiralBullets, isOn});
}

void RockTrollBossEnemy::SyncRockTrollBossSpiralAttack(float rotationSpeed, float timeToNext,
                                                       bool isOn) {
    isSpinning = isOn;
    _rotationSpeed = rotationSpeed;
    _timeForSpiralBullets = timeToNext;
    RockTrails->SetActive(isOn);
    if (!isOn) BodyToRotate->SetLocalRotation({});
}

void RockTrollBossEnemy::Spin() {
    BodyToRotate->SetLocalRotation(BodyToRotate->LocalRotation() *
                                   Quaternion::Euler(0, _rotationSpeed * FrameTime(), 0));
    if ((_timeForSpiralBullets -= FrameTime()) > 0) return;
    _timeForSpiralBullets = TimeForSpiralBullets;
    Shoot(*this, RockTrollBossSpiralBullet, {BulletSpiralSpawnPos},
          {.threat = "TheMountainSpiral"});
}

// ---- Rockets from under his cap ----

void RockTrollBossEnemy::RocksAttackAnim() {
    for (const Ref<SceneObject>& fist : {RightImpact, LeftImpact})
        ParticleManager::ShowAt("RockTrollImpact", fist->Position().Flat() + Vector3{0, 0.5f, 0});
    StartRocksAttack = StartAttacking;
    _resetTImeForNextRocket = 0;
}

void RockTrollBossEnemy::FireRockets() {
    if ((_resetTImeForNextRocket -= FrameTime()) > 0) return;
    _resetTImeForNextRocket = TimeForNextRocket;
    const SceneObject& place = *RocketSpawnPositions[size_t(_numberOfRockets)];
    Share("SyncRockTrollBossRollAtack", {place.Position(), place.Rotation().EulerAngles()});
    if (_numberOfRockets == 0) StopAttack();  // that was the third
}

void RockTrollBossEnemy::SyncRockTrollBossRollAtack(Vector3 place, Vector3 angles) {
    Projectile* shot = Shoot(*this, RockTrollBossRocketBullet, place,
                             Quaternion::Euler(angles.x, angles.y, angles.z),
                             {.flash = "MortarShoot",
                              .sound = "RockTrollBoss_Rocket",
                              .threat = "TheMountainRocket",
                              .target = _target.Get()});
    float side = float(_numberOfRockets - 1), ahead = float(_numberOfRockets + 1);
    if (auto* rocket = dynamic_cast<HomingRocket*>(shot))
        rocket->SetTarget(_target, Vector3{side, 0, ahead} * XZOffsetForRockets);
    _numberOfRockets = (_numberOfRockets + 1) % int(RocketSpawnPositions.size());
}

// ---- Sounds of his clips ----

void RockTrollBossEnemy::EventAttackSound() {
    Sound::Play("RockTrollBoss_Attack");
}

void RockTrollBossEnemy::EventRotationAttackSound() {
    Sound::Play("RockTrollBoss_Rotation_Attack");
}
