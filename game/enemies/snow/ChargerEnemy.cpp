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

static constexpr const char *OpenSound = "Charger_Open", *CloseSound = "Charger_Close",
                            *RollSound = "Charger_Rotate", *ChargeSound = "Charger_Attack";

void ChargerEnemy::OnFrame() {
    PursuingEnemy::OnFrame();
    if (!IsAlive()) return;
    if (Way->object->IsActive()) Way->StretchTo(DestinationPos);
    bool isAudible = _rotateBall && !IsFrozen();
    if (isAudible != bool(spinLoop))
        spinLoop = isAudible ? OneTimeSound::PlaySingleSound_Looped(spinSound) : SoundLoop();
    if (!_rotateBall || IsHeld()) return;
    BallTransform->SetLocalRotation(BallTransform->LocalRotation() *
                                    Quaternion::Euler(_ballRotateSpeed * FrameTime(), 0, 0));
}

void ChargerEnemy::TakeOver() {
    SyncChargerSparkAndSound(RollSound, End, false, BallRotateSpeedNormal);
    PursuingEnemy::TakeOver();
}

void ChargerEnemy::SyncChargerJump(std::string sound, bool isOpen) {
    if (sound == OpenSound || sound == CloseSound) Sound::PlayOn(sound, object);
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
    spinSound = sound == ChargeSound ? ChargeSound : RollSound;
    _rotateBall = isSpinning;
    _ballRotateSpeed = ballSpeed;
}

void ChargerEnemy::AnimationEvent_SmokePuff() {
    _SmokePuff->Play();
}

void ChargerEnemy::StartMove() {
    timeToGo = 0.5f;
    Share("SyncChargerJump", {CloseSound, false});
    Share("SyncChargerSparkAndSound", {RollSound, Unchanged, true, BallRotateSpeedNormal});
    PursuingEnemy::StartMove();
}

void ChargerEnemy::StopMove() {
    PursuingEnemy::StopMove();
    agent->velocity = {};
    Share("SyncChargerSparkAndSound", {RollSound, Unchanged, false, _ballRotateSpeed});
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
    constexpr float touchDistance = 1.2f;
    if (_target && IsAt(*object, _target->Position(), touchDistance)) return true;
    for (const RayHit& hit : Physics::RaycastAll(object->Position() + Vector3{0, 0.5f, 0},
                                                 object->Forward(), CheckDistance)) {
        if (OwningPlayer(*hit.collider)) return true;
        if (IsWallOrDoor(*hit.collider)) return false;
    }
    return false;
}

void ChargerEnemy::StartAiming() {
    Share("SyncChargerJump", {OpenSound, true});
}

void ChargerEnemy::Aim() {
    if (!_target) SetTarget(FindClosestPlayer());
    if (!_target) return;
    TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), 180);
}

void ChargerEnemy::StopAiming() {
    Share("SyncChargerJump", {CloseSound, false});
}

void ChargerEnemy::ChooseDestination() {
    constexpr float radius = 0.45f;  // so that it doesn't clip the corner of a stone
    Vector3 position = object->Position(), direction = object->Forward();
    Vector3 middle = position + Vector3{0, 0.5f, 0};
    float length = Arena().DistanceToBorder(position, direction);
    if (auto wall = Physics::Raycast(middle, direction, length, AllWalls)) length = wall->distance;
    if (auto wall = Physics::SphereCast(middle, radius, direction, length, AllWalls))
        length = std::min(length, wall->distance + radius);
    // It can charge across water, but must not stop there.
    float rayLength = std::min(length, DistToStartWaterRay), margin = DistFromWallHitPoint;
    auto water =
        Physics::Raycast(position + direction * (length - rayLength) + Vector3{0, 0.035f, 0},
                         direction, rayLength, LayerMask(Parameters::WaterLayer));
    if (water) {
        float width = rayLength - water->distance;
        margin = width * width <= 1.5f ? SmallerDist : BiggerDist;
    }
    DestinationPos = position + direction * std::max(length - margin, 0.0f);
}

void ChargerEnemy::StartAttack() {
    PursuingEnemy::StartAttack();
    timeToGo = TimeToSpinUp;
    chargeSpeed = Stats()->AttackSpeed;
    Share("SyncChargerSparkAndSound", {ChargeSound, Begin, true, BallRotateSpeedAttack});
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
    Share("SyncChargerJump", {OpenSound, true});
    Share("SyncChargerSparkAndSound", {ChargeSound, End, false, _ballRotateSpeed});
}
