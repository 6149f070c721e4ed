#include "game/enemies/snow/ChargerEnemy.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/rendering/Trail.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(ChargerEnemy, PursuingEnemy, CheckDistance, BallTransform, BallRotateSpeedNormal,
         BallRotateSpeedAttack, TimeToSpinUp, SpeedUpFactor, DistFromWallHitPoint, SmallerDist,
         BiggerDist, DistToStartWaterRay, Way, _Sparks, _SmokePuff, _Trail,
         AnimationEvent_SmokePuff)
MASTER_CALLS(ChargerEnemy, SyncChargerJump, SyncChargerSparkAndSound)

static constexpr const char *Opens = "Charger_Open", *Closes = "Charger_Close",
                            *Rolls = "Charger_Rotate", *Charges = "Charger_Attack";

void ChargerEnemy::OnFrame() {
    PursuingEnemy::OnFrame();
    if (!IsAlive()) return;
    if (Way->object->IsActive()) Way->StretchTo(DestinationPos);
    bool isHeard = _rotateBall && !IsFrozen();
    if (isHeard != bool(noise))
        noise = isHeard ? OneTimeSound::PlaySingleSound_Looped(spinSound) : SoundLoop();
    if (!_rotateBall || IsHeld()) return;
    BallTransform->SetLocalRotation(BallTransform->LocalRotation() *
                                    Quaternion::Euler(_ballRotateSpeed * FrameTime(), 0, 0));
}

void ChargerEnemy::TakeOver() {
    SyncChargerSparkAndSound(Rolls, End, false, BallRotateSpeedNormal);
    PursuingEnemy::TakeOver();
}

void ChargerEnemy::SyncChargerJump(std::string sound, bool isOpen) {
    if (sound == Opens || sound == Closes) Sound::PlayOn(sound, object);
    animator->SetBool("Closed", !isOpen);
    BallTransform->SetLocalRotation({});
}

void ChargerEnemy::SyncChargerSparkAndSound(std::string sound, int sparks, bool isSpinning,
                                            float ballSpeed) {
    if (sparks == Begin) {
        ChooseDestination();
        DangerSign::Show(*Way->object, TimeToSpinUp);
        _Sparks->Play();
    }
    if (sparks == End) {
        Way->End();
        _Sparks->Stop();
    }
    if (sparks != Unchanged) _Trail->isEmitting = sparks == Begin;
    spinSound = sound == Charges ? Charges : Rolls;
    _rotateBall = isSpinning;
    _ballRotateSpeed = ballSpeed;
}

void ChargerEnemy::AnimationEvent_SmokePuff() {
    _SmokePuff->Play();
}

void ChargerEnemy::StartMove() {
    timeToGo = 0.5f;
    Share("SyncChargerJump", {Closes, false});
    Share("SyncChargerSparkAndSound", {Rolls, Unchanged, true, BallRotateSpeedNormal});
    PursuingEnemy::StartMove();
}

void ChargerEnemy::StopMove() {
    PursuingEnemy::StopMove();
    agent->velocity = {};
    Share("SyncChargerSparkAndSound", {Rolls, Unchanged, false, _ballRotateSpeed});
}

void ChargerEnemy::Move() {
    timeToGo -= FrameTime();
    if (timeToGo > 0) return;
    PursuingEnemy::Move();
    CheckRay();
}

void ChargerEnemy::CheckRay() {
    if (!HasReachedPlayer()) return;
    ActionFinished = true;
    StopMove();
}

// Looks past shots and other enemies. Checks the distance first, because a ray misses a player that
// the enemy already touches.
bool ChargerEnemy::HasReachedPlayer() const {
    constexpr float touch = 1.2f;
    if (_target && IsAt(*object, _target->Position(), touch)) return true;
    for (const RayHit& ahead : Physics::RaycastAll(object->Position() + Vector3{0, 0.5f, 0},
                                                   object->Forward(), CheckDistance)) {
        if (OwningPlayer(*ahead.collider)) return true;
        if (IsWallOrDoor(*ahead.collider)) return false;
    }
    return false;
}

void ChargerEnemy::StartAiming() {
    Share("SyncChargerJump", {Opens, true});
}

void ChargerEnemy::Aim() {
    if (!_target) SetTarget(FindClosestPlayer());
    if (!_target) return;
    TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), 180);
}

void ChargerEnemy::StopAiming() {
    Share("SyncChargerJump", {Closes, false});
}

void ChargerEnemy::ChooseDestination() {
    constexpr float radius = 0.45f;  // so that it doesn't clip the corner of a stone
    Vector3 place = object->Position(), way = object->Forward();
    Vector3 middle = place + Vector3{0, 0.5f, 0};
    float length = Arena().WayOut(place, way);
    if (auto wall = Physics::Raycast(middle, way, length, AllWalls)) length = wall->distance;
    if (auto wall = Physics::SphereCast(middle, radius, way, length, AllWalls))
        length = std::min(length, wall->distance + radius);
    // It can charge across water, but must not stop there.
    float near = std::min(length, DistToStartWaterRay), back = DistFromWallHitPoint;
    auto water = Physics::Raycast(place + way * (length - near) + Vector3{0, 0.035f, 0}, way, near,
                                  LayerMask(Parameters::WaterLayer));
    if (water) {
        float width = near - water->distance;
        back = width * width <= 1.5f ? SmallerDist : BiggerDist;
    }
    DestinationPos = place + way * std::max(length - back, 0.0f);
}

void ChargerEnemy::StartAttack() {
    PursuingEnemy::StartAttack();
    timeToGo = TimeToSpinUp;
    chargeSpeed = Stats()->AttackSpeed;
    Share("SyncChargerSparkAndSound", {Charges, Begin, true, BallRotateSpeedAttack});
}

void ChargerEnemy::Attack() {
    timeToGo -= FrameTime();
    if (timeToGo > 0) return;
    chargeSpeed += SpeedUpFactor;
    StepTowards(*object, DestinationPos, chargeSpeed * FrameTime());
    if (IsAt(*object, DestinationPos)) EndCharge();
}

void ChargerEnemy::EndCharge() {
    ActionFinished = true;
    StopAttack();
    Share("SyncChargerJump", {Opens, true});
    Share("SyncChargerSparkAndSound", {Charges, End, false, _ballRotateSpeed});
}
