#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/bosses/jungle/ApeBossShots.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Beam.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

// Runs in each frame of an attack.
void ApeBoss::Attack() {
    switch (AttackType) {
        case ApeBossAttackTypes::RocketAttack:
            return RocketAttack();
        case ApeBossAttackTypes::LaserAttack:
            return LaserAttack();
        case ApeBossAttackTypes::ShockWaveAttack:
            return ShockWaveAttack();
        case ApeBossAttackTypes::MountainAttack:
            return MountainAttack();
    }
}

void ApeBoss::Finish() {
    AttackFinished = true;
    StopAttack();
}

// ---- Rockets ----

void ApeBoss::RaiseTubes() {
    animator->SetBool("Rocket", true);
}

void ApeBoss::RocketAttack() {
    RaiseTubes();
    if (!FireNextRocket()) return;
    animator->SetBool("Rocket", false);
    Finish();
}

// Fires if the next rocket is due. Returns true after the last one of a volley.
bool ApeBoss::FireNextRocket() {
    _resetTImeForNextRocket -= FrameTime();
    if (_resetTImeForNextRocket > 0) return false;
    animator->Play("Rocket");
    const Ref<SceneObject>& tube = RocketSpawnPositions[size_t(_numberOfRockets)];
    for (Projectile* rocket : Shoot(*this, ApeRocketPrefab, {tube},
                                    {.flash = "MortarShoot",
                                    .sound = "GeneralVizu_Rockets",
                                    .threat = "GeneralVizu_Rocket",
                                    .target = _target.Get()}))
        if (auto* homing = dynamic_cast<ApeRocket*>(rocket))
            homing->SetTarget(_target, _rocketOffset);
    if (IsOwner()) ++RocketNumbers;
    _rocketOffset += {XZOffsetForRockets, YOffsetForRockets, XZOffsetForRockets};
    _resetTImeForNextRocket = TimeForNextRocket;
    if (++_numberOfRockets < 3) return false;
    _numberOfRockets = 0;
    _resetTImeForNextRocket = 0;
    _rocketOffset = {-XZOffsetForRockets, 0, XZOffsetForRockets};
    return true;
}

void ApeBoss::SendRocketAttack() {
    SendToOthers("RPCForRocketAttack", {GetViewId(_target.Get())});
}

void ApeBoss::RPCForRocketAttack(int targetsView) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) _target = player;
    _syncRocketAttack = true;
}

// ---- The beam ----

void ApeBoss::StartLaserCharger() {
    if (IsOwner())
        SendToOthers("SyncStartLaserCharger", {GetViewId(_target.Get()), _rotationSpeed});
    LaserEffectAnimator->object->SetActive(true);
    LaserEffectAnimator->Play("Charge");
    Sound::Play("GeneralVizu_LaserCharge");
    _isLaserCharging = true;
}

void ApeBoss::ChargeLaser() {
    animator->SetBool("Laser", true);
    VizuMesh->SetLocalRotation(Quaternion::Euler(0, 90, 0));  // he aims along his shoulder
    if (IsOwner()) FaceBeamTarget();
}

void ApeBoss::StopLaserCharger() {
    if (!std::exchange(_isLaserCharging, false)) return;
    if (IsOwner()) SendToOthers("SyncStopLaserCharger");
}

void ApeBoss::SyncStartLaserCharger(int targetsView, float rotationSpeed) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) _target = player;
    _rotationSpeed = rotationSpeed;
    StartLaserCharger();
}

void ApeBoss::StartLaserAttack() {
    SendToOthers("SyncStartLaserAttackRPC", {LaserSpawnPosition->Position(), object->Forward()});
    ShowBeam();
}

void ApeBoss::StopLaserAttack() {
    if (IsOwner()) SendToOthers("SyncStopLaserAttackRPC");
    HideBeam();
}

void ApeBoss::SyncStartLaserAttackRPC(Vector3 muzzle, Vector3 forward) {
    _syncLaserAttack = true;
    LaserSpawnPosition->SetPosition(muzzle);
    object->SetRotation(Quaternion::Look(forward));
    ShowBeam();
}

void ApeBoss::SyncStopLaserAttackRPC() {
    _syncLaserAttack = false;
    HideBeam();
}

void ApeBoss::ShowBeam() {
    LaserEffectAnimator->SetTrigger("Fire");
    Sound::Play("GeneralVizu_LaserShoot");
    LaserSpawnPosition->SetActive(true);
}

void ApeBoss::HideBeam() {
    VizuMesh->SetLocalRotation({});
    animator->SetBool("Laser", false);
    LaserEffectAnimator->SetTrigger("LaserClose");
    LaserSpawnPosition->SetActive(false);
}

void ApeBoss::LaserAttack() {
    AimBeam();
    if (_target) FaceBeamTarget();
}

// He turns more slowly the closer he is to facing the target, so a player can outrun the beam.
void ApeBoss::FaceBeamTarget() {
    Vector3 heading = FlatDirection(object->Position(), _target->Position());
    if (heading == Vector3{} || IsHeld()) return;
    float fraction = Clamp01(_laserRotationSpeed * FrameTime());
    object->SetRotation(Slerp(object->Rotation(), Quaternion::Look(heading), fraction));
}

// Tilts the beam to the height of the target's body. It still points wherever he faces.
void ApeBoss::AimBeam() {
    Vector3 from = LaserScaleTransform->Position(), heading = object->Forward();
    if (_target) heading = (_target->Position() + Vector3{0, 0.5f, 0} - from).Normalized();
    float pitch = Angle(heading.Flat(), heading);
    LaserScaleTransform->SetLocalRotation(Quaternion::Euler(-pitch, 0, 0));
    LaserSpawnPosition->SetLocalRotation(Quaternion::Euler(pitch, 0, 0));
    float unit = laserDistanceFactor * LaserEffectAnimator->object->LocalScale().y;
    LaserScaleTransform->SetLocalScale(
        {1, LaserSpawnPosition->Get<Beam>()->UpdateLength() / unit, 1});
}

// ---- The leap ----

void ApeBoss::StartAtttackIndicator() {
    _positionToJump = Arena(1, 1, 1, 3).Clamp(_lastTargetPosition).Flat();
    timeToJump = TimeToJumpForShockwave;
    Share("SyncAttackIndicator", {false, _positionToJump});
}

void ApeBoss::ShockWaveAttack() {
    if (!CanJump && timeToJump <= 0) TakeOff();
    bool hasLanded = CanJump && !_inAir;  // after a pause, he may miss the spot a little
    if (_isShockwaveOn || (!hasLanded && !IsAt(*object, _positionToJump, 0.2f))) return;
    SendToOthers("SyncShockWaweAttackDOWN", {object->Position()});
    animator->SetBool("JumpUp", false);
    EndFlight();
    Land(object->Position());
    Finish();
}

void ApeBoss::TakeOff() {
    CanJump = _inAir = true;
    animator->SetBool("JumpUp", true);
    Sound::Play("GeneralVizu_JumpAttack");
    flight.Launch(*GetBody(), _positionToJump, Height, Gravity);
    SendToOthers("SyncShockWaweAttackUP");
}

void ApeBoss::Fly() {
    if (object->Position().y < Arena().from.y) return EndFlight();
    if (IsStagePaused()) return flight.Hold(*GetBody());
    flight.FallToDestination(*GetBody());
    flight.Steer(*GetBody());
    if (_shockwaveTmp) _shockwaveTmp->SetTimeLeft(flight.TimeLeft(*GetBody()));
}

void ApeBoss::EndFlight() {
    _inAir = false;
    flight.End();
    object->SetPosition(object->Position().Flat());
    GetBody()->velocity = {};
    GetBody()->freezesPosition = {true, true, true};
}

void ApeBoss::Land(Vector3 position) {
    Sound::Play("GeneralVizu_JumpLanding");
    if (_shockwaveTmp) _shockwaveTmp->End();
    ParticleManager::ShowAt("ApeShockwave", position.Flat() + Vector3{0, 0.1f, 0});
    _isShockwaveOn = true;
}

float ApeBoss::FlightTime() const {
    return 2 * std::sqrt(-2 * Height / Gravity);
}

// The marker is as wide as the ring will grow, and full when he lands.
void ApeBoss::MarkLanding(Vector3 position, float seconds) {
    if (_shockwaveTmp) _shockwaveTmp->End();
    _shockwaveTmp = DangerSign::Lay(IndicatorForShockwave, position, seconds, *object);
    if (_shockwaveTmp) _shockwaveTmp->SetRadius(MaxShockwaveScale);
}

void ApeBoss::GrowShockwave() {
    _isShockwaveOn = _isShockwaveOn && _shockwaveScale < MaxShockwaveScale;
    float next = std::min(_shockwaveScale + SpeedUpScaleFactor, MaxShockwaveScale);
    _shockwaveScale = _isShockwaveOn ? next : 0;
    Shockvawe->SetActive(_isShockwaveOn);
    Shockvawe->SetLocalScale({_shockwaveScale, 0.1f, _shockwaveScale});
}

void ApeBoss::SyncShockWaweAttackUP() {
    Sound::Play("GeneralVizu_JumpAttack");
}

void ApeBoss::SyncShockWaweAttackDOWN(Vector3 position) {
    Land(position);
}

// ---- Rows of rocks ----

void ApeBoss::StartMountainIndicator() {
    constexpr float untilRocks = 1.5f;
    DangerSign::Show(*MountainAttackIndicator, untilRocks);
}

void ApeBoss::StopMountainIndicator() {
    MountainAttackIndicator->SetActive(false);
}

// Shows him preparing rocks or a leap. The jump that raises the rocks has no call of its own, so
// the other client starts it from here.
void ApeBoss::SyncAttackIndicator(bool isForRocks, Vector3 landing) {
    if (!isForRocks) {
        MarkLanding(landing, TimeToJumpForShockwave + FlightTime());
        return animator->SetTrigger("Crouch");
    }
    StartMountainIndicator();
    StartRoutine(JumpWithMaster());
}

Routine ApeBoss::JumpWithMaster() {
    co_await ActiveSeconds(0.5f);
    StartJumpInPlace();
}

void ApeBoss::CanSetMountains() {
    StopMountainIndicator();
    InAirForMountainJump = true;
}

void ApeBoss::SendMountainAttack() {
    SendToOthers("SyncMountainAttackRPC", {MountainSpawnPosition->Position(), _lastTargetPosition});
}

void ApeBoss::SyncMountainAttackRPC(Vector3 from, Vector3 target) {
    StopMountainIndicator();
    _syncMauntainAttack = true;
    MountainSpawnPosition->SetPosition(from);
    _lastTargetPosition = target;
}

// Raises two rows at a time, each farther away, until three rocks would be beyond the walls.
void ApeBoss::MountainAttack() {
    _currentTimeWhenToSpawnMountain -= FrameTime();
    if (_currentTimeWhenToSpawnMountain > 0) return;
    Sound::Stop("GeneralVizu_RockAttackRocks");
    Sound::Play("GeneralVizu_RockAttackRocks");
    _counter = 0;
    int side = _countingWaves < 1 ? 1 : 2;  // rocks on each side of the middle one
    for (int row = 0; row < 2; ++row) {
        for (int rock = -side; rock <= side; ++rock) {
            float bulge = rock == 0 ? 0.75f : std::abs(rock) < side ? 0.25f : 0;
            RaiseRock(RockDirection(AngleBetweenDirections * float(rock) / float(side)), bulge);
        }
        _zPosOfMountain += _zPosMoveFactor + 0.3f;
    }
    ++_countingWaves;
    _currentTimeWhenToSpawnMountain = TimeWhenToSpawnMountain;
    if (_counter < 3) return;
    ResetRockAttack();
    Finish();
}

// The other client shows single rows, slightly crooked.
void ApeBoss::SyncMountainAttack() {
    _currentTimeWhenToSpawnMountain -= FrameTime();
    if (_currentTimeWhenToSpawnMountain > 0) return;
    if (_firstTimeMountainAttack) Sound::Play("GeneralVizu_RockAttackRocks");
    _counter = 0;
    for (float yaw : {-AngleBetweenDirections, 0.0f, AngleBetweenDirections})
        RaiseRock(WhatDirection(RockDirection(yaw)), 0);
    _zPosOfMountain += _zPosMoveFactor;
    _currentTimeWhenToSpawnMountain = TimeWhenToSpawnMountain;
    if (_counter >= 3) ResetRockAttack();
}

void ApeBoss::ResetRockAttack() {
    _countingWaves = 0;
    _zPosOfMountain = 1;
    _currentTimeWhenToSpawnMountain = 0;
    _firstTimeMountainAttack = true;
    _syncMauntainAttack = false;
}

// Matches the lines shown on the ground.
Vector3 ApeBoss::RockDirection(float yaw) const {
    return Quaternion::Euler(0, yaw, 0) * object->Forward().Flat().Normalized();
}

void ApeBoss::RaiseRock(Vector3 heading, float bulge) {
    float distance = _zPosOfMountain;
    if (!std::exchange(_firstTimeMountainAttack, false)) {
        _zPosMoveFactor = Chance().Range(ZPosMoveFactorMin, ZPosMoveFactorMax);
        distance += _zPosMoveFactor + bulge;
    }
    CanInstantiate(MountainSpawnPosition->Position() + heading * distance);
}

void ApeBoss::CanInstantiate(Vector3 position) {
    Area arena = Arena();
    bool isInside = position.x > arena.from.x && position.x < arena.to.x &&
                    position.z > arena.from.z && position.z < arena.to.z;
    if (!isInside) return void(++_counter);
    ApeMountainSC* rock = Create(Mountain, position);
    if (!rock) return;
    rock->SetDamage(Stats()->CurrentDamage, this);
    WarnBot(*rock->object, "Ground");
}

// Every second rock strays off the line, alternating between left and right.
Vector3 ApeBoss::WhatDirection(Vector3 direction) {
    float sway = Chance().Range(0.0f, 4.0f);
    if (_mountainDirectionAttack == Direction::Middle) {
        _mountainDirectionAttack = _isPrevRight ? Direction::Left : Direction::Right;
        return direction;
    }
    _isPrevRight = _mountainDirectionAttack == Direction::Right;
    _mountainDirectionAttack = Direction::Middle;
    return Quaternion::Euler(0, _isPrevRight ? sway : -sway, 0) * direction;
}
