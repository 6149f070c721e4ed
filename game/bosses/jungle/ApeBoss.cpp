#include "game/bosses/jungle/ApeBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/bosses/jungle/ApeBossShots.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(ApeBoss, NonMatrixMovingEnemies, DestroyedVizu, VizuMesh, ApeRocketPrefab,
         RocketSpawnPositions, TimeForNextRocket, XZOffsetForRockets, YOffsetForRockets,
         LaserEffectAnimator, LaserScaleTransform, LaserSpawnPosition, laserDistanceFactor,
         IndicatorForShockwave, Shockvawe, TimeToJumpForShockwave, Height, Gravity,
         MaxShockwaveScale, SpeedUpScaleFactor)
DESCRIBE_MORE(ApeBoss, Mountain, MountainSpawnPosition, MountainAttackIndicator,
              TimeWhenToSpawnMountain, AngleBetweenDirections, ZPosMoveFactorMin, ZPosMoveFactorMax,
              CanSetMountains)
MASTER_CALLS(ApeBoss, RPCForRocketAttack, SyncAttackIndicator, SyncMountainAttackRPC,
             SyncShockWaweAttackDOWN, SyncShockWaweAttackUP, SyncStartLaserAttackRPC,
             SyncStartLaserCharger, SyncStopLaserAttackRPC, SyncStopLaserCharger)

void ApeBoss::CheckContent(ContentReport& report) const {
    report.Check(RocketSpawnPositions.size() == 3,
                 "RocketSpawnPositions needs exactly three entries");
    report.Check(AngleBetweenDirections > 0, "AngleBetweenDirections must be above 0");
    report.Check(ZPosMoveFactorMin > 0,
                 "ZPosMoveFactorMin must be above 0, or the rocks never stop");
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void ApeBoss::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    int resistance = Player::Instance ? Player::Instance->CollisionDamageResistance : 0;
    _damage = std::max(Stats()->CurrentDamage - resistance, 0);
    WarnBot(*object, "GeneralVizu_Collision");
}

void ApeBoss::OnFrame() {
    if (_inAir) Fly();
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsStagePaused()) return;
    timeToJump -= FrameTime();
    if (std::exchange(_jumpInPlace, false)) {
        animator->SetTrigger("Mountain");
        Sound::Play("GeneralVizu_RockAttackJump");
    }
    if (_isLaserCharging && _target) ChargeLaser();
    if (_isRotating && !IsHeld())
        TurnTowards(*object, _targetLookRotation, _rotationSpeed * FrameTime());
    GrowShockwave();
    if (_syncRocketAttack) SyncRocketAttack();
    if (_syncMauntainAttack) SyncMountainAttack();
    if (_syncLaserAttack) SyncLaserAttack();
}

// Ends the attacks that this copy was playing on behalf of the previous master client.
void ApeBoss::TakeOver() {
    _syncRocketAttack = _syncLaserAttack = false;
    _numberOfRockets = 0;
    StopMountainIndicator();
    ResetRockAttack();
    EndFlight();
    if (_shockwaveTmp) _shockwaveTmp->End();
    LaserEffectAnimator->object->SetActive(false);
    NonMatrixMovingEnemies::TakeOver();
}

// ---- Walking and turning ----

void ApeBoss::SetTarget(SceneObject* target) {
    _target = target;
    _lastTargetPosition = target->Position();
    _targetLookRotation = FlatDirection(object->Position(), _lastTargetPosition);
}

void ApeBoss::SetTargetAfterRocketAttack(SceneObject* target) {
    _target = target;
    _lastTargetPosition = target->Position() + target->Forward() * 5;
    _targetLookRotation = FlatDirection(object->Position(), _lastTargetPosition);
}

void ApeBoss::SetDestinationAndLookDirection(Vector3 destination) {
    _destination = destination;
    _lookRotation = FlatDirection(object->Position(), destination);
}

void ApeBoss::Move() {
    TurnTowards(*object, _lookRotation, _rotationSpeed * FrameTime());
    StepTowards(*object, _destination, StepLength());
}

// ---- Contact damage ----

// From him, his beam or his shockwave. For the bot partner, the beam counts as a shot.
void ApeBoss::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player) return;
    std::shared_ptr<Damage> damage = std::make_shared<CollisionDamage>(_damage);
    if (LaserSpawnPosition->IsActive() && !OwningHuman(*other))
        damage = std::make_shared<RangedDamage>(_damage, nullptr);
    player->OnTakeDamage(damage, this, false);
}

// ---- Death ----

void ApeBoss::DoOnDeath() {
    DestroyRockets();
    EndFlight();
    LeaveWreck(*this, DestroyedVizu);
    NonMatrixMovingEnemies::DoOnDeath();
}

void ApeBoss::DestroyRockets() {
    for (ApeRocket* rocket : Scenes::FindAll<ApeRocket>()) rocket->Explode();
}

void ApeBoss::OnDestroy() {
    Sound::Stop("GeneralVizu_LaserShoot");
    NonMatrixMovingEnemies::OnDestroy();
}
