#include "game/bosses/jungle/ApeBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/Routines.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DeathPortal.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerBehind.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/core/Walls.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(ApeBoss, NonMatrixMovingEnemies, DestroyedVizu, Rocket, Mountain, IndicatorForShockwave,
         RocketSpawnPositions, MountainSpawnPosition, LaserSpawnPosition, LaserScaleTransform,
         Shockvawe, TimeForNextRocket, XZOffsetForRockets, YOffsetForRockets, TimeForCharging,
         TimeForLaser, LaserRotationSpeed, TimeToJumpForShockwave, Height, Gravity,
         MaxShockwaveScale)
DESCRIBE_MORE(ApeBoss, SpeedUpScaleFactor, TimeWhenToSpawnMountain, AngleBetweenDirections,
              ZPosMoveFactorMin, ZPosMoveFactorMax, RotationSpeed, Announce, CanSetMountains,
              RPCForRocketAttack, SyncStartLaserAttackRPC, SyncStopLaserAttackRPC,
              SyncAttackIndicator, SyncShockWaweAttackUP, SyncMountainAttackRPC)
DESCRIBE(ApeMountainSC, Component, Child, UpSpeed, DownMovementSpeed, TimeToGoDown, RotationAngle)

void ApeBoss::CheckContent(ContentReport& report) const {
    report.Check(RocketSpawnPositions.size() == 3, "he fires three rockets");
    report.Check(AngleBetweenDirections > 0, "AngleBetweenDirections must be above 0");
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above");
}

void ApeBoss::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    WarnBot(*object, "GeneralVizu_Collision");
}

void ApeBoss::OnFrame() {
    animator->SetEnabled(!IsStagePaused());
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive()) return;
    if (_inAir && leap.Fly()) Land();
    if (IsOwner() && !Routines::IsRunning(attack) && animator->GetInteger("Attack") != 0)
        EndOrphanedAttack();
    if (LaserSpawnPosition->IsActive()) StretchBeam();
    if (_laserRotationSpeed > 0 && IsOwner() && !IsStagePaused()) FollowTarget();
}

void ApeBoss::Move() {
    TurnTowards(*object, FlatDirection(object->Position(), _destination),
                RotationSpeed * FrameTime());
    StepTowards(*object, _destination, StepLength());
}

Vector3 ApeBoss::TargetPlace() const {
    return _target ? _target->Position() : object->Position() + object->Forward() * 5;
}

Vector3 ApeBoss::ToTarget() const {
    return FlatDirection(object->Position(), TargetPlace());
}

// ---- Attacks ----

// The animator's number reaches the other client, where it shows the same signs.
void ApeBoss::BeginAttack(ApeBossAttackTypes attackType) {
    AttackType = attackType;
    AttackFinished = false;
    animator->SetInteger("Attack", int(attackType) + 1);
    _laserRotationSpeed = 0;
    StopRoutine(attack);
    switch (attackType) {
        case ApeBossAttackTypes::RocketAttack:
            attack = StartRoutine(FireRockets());
            break;
        case ApeBossAttackTypes::LaserAttack:
            attack = StartRoutine(FireLaser());
            break;
        case ApeBossAttackTypes::ShockWaveAttack:
            attack = StartRoutine(LeapOntoTarget());
            break;
        case ApeBossAttackTypes::MountainAttack:
            attack = StartRoutine(RaiseRocks());
            break;
    }
}

void ApeBoss::Finish() {
    AttackFinished = true;
    animator->SetInteger("Attack", 0);
}

// The room's master has left in the middle of it.
void ApeBoss::EndOrphanedAttack() {
    if (LaserSpawnPosition->IsActive()) SyncStopLaserAttackRPC();
    Finish();
}

void ApeBoss::Announce() {
    switch (animator->GetInteger("Attack") - 1) {
        case int(ApeBossAttackTypes::LaserAttack):
            Sound::Play("GeneralVizu_LaserCharge");
            break;
        case int(ApeBossAttackTypes::MountainAttack):
            Sound::Play("GeneralVizu_RockAttackJump");
            break;
    }
}

// ---- Rockets ----

Routine ApeBoss::FireRockets() {
    constexpr float windUp = 0.7f;
    co_await WhileAble(windUp);
    for (int rocket = 0; rocket < 3; ++rocket) {
        Share("RPCForRocketAttack", {ViewOf(_target.Get()), rocket});
        co_await WhileAble(TimeForNextRocket);
    }
    Finish();
}

void ApeBoss::RPCForRocketAttack(int targetsView, int rocket) {
    if (rocket < 0 || size_t(rocket) >= RocketSpawnPositions.size())
        return LogError("there is no tube ", rocket);
    if (SceneObject* player = IsOwner() ? nullptr : PlayerWithView(targetsView)) _target = player;
    Sound::Play("GeneralVizu_Rockets");
    const SceneObject& tube = *RocketSpawnPositions[size_t(rocket)];
    HomingRocket* made = Create(Rocket, tube.Position(), tube.Rotation());
    if (!made) return;
    made->SetOwner(this);
    made->SetTarget(_target, _rocketOffset);
    _rocketOffset += {XZOffsetForRockets, YOffsetForRockets, XZOffsetForRockets};
    if (rocket == 2) _rocketOffset = {-XZOffsetForRockets, 0, XZOffsetForRockets};
    WarnBot(*made->object, "GeneralVizu_Rocket", _target.Get());
}

// ---- The beam ----

Routine ApeBoss::FireLaser() {
    constexpr float lastMoment = 0.6f;  // in which one can step aside
    _laserRotationSpeed = RotationSpeed;
    co_await WhileAble(TimeForCharging - lastMoment);
    _laserRotationSpeed = 0;
    co_await WhileAble(lastMoment);
    Share("SyncStartLaserAttackRPC");
    _laserRotationSpeed = LaserRotationSpeed;
    co_await WhileAble(TimeForLaser);
    _laserRotationSpeed = 0;
    Share("SyncStopLaserAttackRPC");
    Finish();
}

void ApeBoss::SyncStartLaserAttackRPC() {
    LaserSpawnPosition->SetActive(true);
    StretchBeam();
    Sound::Play("GeneralVizu_LaserShoot");
    WarnBot(*LaserSpawnPosition, "GeneralVizu_Laser");
}

void ApeBoss::SyncStopLaserAttackRPC() {
    LaserSpawnPosition->SetActive(false);
    Sound::Stop("GeneralVizu_LaserShoot", 0.2f);
}

void ApeBoss::FollowTarget() {
    if (Stats()->State != CharacterState::Stun)
        TurnTowards(*object, ToTarget(), _laserRotationSpeed * FrameTime());
}

void ApeBoss::StretchBeam() {
    Vector3 from = LaserScaleTransform->Position();
    auto wall = Physics::Raycast(from, object->Forward(), 100, AllWalls);
    LaserScaleTransform->SetLocalScale({1, wall ? wall->distance : 20, 1});
}

// ---- The leap ----

Routine ApeBoss::LeapOntoTarget() {
    Area arena = Arena(1);
    Vector3 landing = arena.Clamp(TargetPlace()).Flat();
    landing.z = std::min(landing.z, arena.to.z - 2);
    Share("SyncAttackIndicator", {landing});
    co_await WhileAble(TimeToJumpForShockwave);
    Share("SyncShockWaweAttackUP", {landing});
    while (_inAir) co_await NextFrame();
    Finish();
}

void ApeBoss::SyncAttackIndicator(Vector3 landing) {
    float flight = 2 * std::sqrt(-2 * Height / Gravity);
    SceneObject* sign = Create(IndicatorForShockwave, landing + Vector3{0, 0.03f, 0});
    if (!sign) return;
    sign->SetLocalScale(Vector3::One() * MaxShockwaveScale);
    sign->DestroyAfter(TimeToJumpForShockwave + flight);
    if (auto* filling = sign->Get<Animator>())
        filling->speed = 1 / (TimeToJumpForShockwave + flight);
    WarnBot(*sign, "GeneralVizu_Jump", nullptr, landing);
}

void ApeBoss::SyncShockWaweAttackUP(Vector3 landing) {
    _inAir = true;
    Sound::Play("GeneralVizu_JumpAttack");
    leap.Start(*this, landing, Height, Gravity);
}

void ApeBoss::Land() {
    _inAir = false;
    Sound::Play("GeneralVizu_JumpLanding");
    ParticleManager::ShowAt("ApeShockwave", object->Position() + Vector3{0, 0.1f, 0});
    StopRoutine(ring);
    ring = StartRoutine(GrowRing());
}

Routine ApeBoss::GrowRing() {
    Shockvawe->SetActive(true);
    for (float scale = 0.2f; scale < MaxShockwaveScale; co_await NextFrame()) {
        if (!IsStagePaused()) scale += SpeedUpScaleFactor;
        Shockvawe->SetLocalScale({scale, 0.1f, scale});
    }
    Shockvawe->SetActive(false);
}

// ---- Rows of rocks ----

Routine ApeBoss::RaiseRocks() {
    InAirForMountainJump = false;
    while (!InAirForMountainJump) co_await NextFrame();
    Vector3 from = MountainSpawnPosition->Position(), way = ToTarget();
    Area arena = Arena();
    float distance = 1;
    bool isFirst = true;
    for (int outside = 0, step = 0; outside < 3; ++step) {
        Values places;
        outside = 0;
        float angle = AngleBetweenDirections / (step == 0 ? 1 : 2);
        for (int row = 0; row < 2; ++row) {
            float farther = 0;
            for (float yaw = -AngleBetweenDirections; yaw <= AngleBetweenDirections; yaw += angle) {
                float bulge = yaw == 0 ? 0.75f : step > 0 && std::abs(yaw) == angle ? 0.25f : 0;
                farther = Chance().Range(ZPosMoveFactorMin, ZPosMoveFactorMax);
                float reach = distance + (std::exchange(isFirst, false) ? 0 : farther + bulge);
                Vector3 place = from + Quaternion::Euler(0, yaw, 0) * way * reach;
                if (arena.Has(place))
                    places.push_back(place.Flat());
                else
                    ++outside;
            }
            distance += farther + 0.3f;
        }
        Share("SyncMountainAttackRPC", places);
        co_await WhileAble(TimeWhenToSpawnMountain);
    }
    Finish();
}

void ApeBoss::SyncMountainAttackRPC(const Values& places) {
    Sound::Play("GeneralVizu_RockAttackRocks");
    for (const Value& place : places)
        if (const Vector3* where = place.As<Vector3>())
            if (ApeMountainSC* rock = Create(Mountain, *where))
                rock->SetDamage(Stats()->CurrentDamage, this);
}

void ApeMountainSC::SetDamage(int damage, Ref<CharacterBehavior> ape) {
    _damage = damage;
    _ape = ape;
}

void ApeMountainSC::OnFirstFrame() {
    Child->SetLocalRotation(Quaternion::Euler(Chance().Range(-RotationAngle, RotationAngle),
                                              float(Chance().Range(0, 360)),
                                              Chance().Range(-RotationAngle, RotationAngle)));
}

void ApeMountainSC::OnFrame() {
    if (IsStagePaused()) return;
    Child->SetLocalPosition(MoveTowards(Child->LocalPosition(), {}, UpSpeed * FrameTime()));
    if ((TimeToGoDown -= FrameTime()) > 0) return;
    object->SetPosition(object->Position() - Vector3{0, DownMovementSpeed * FrameTime(), 0});
    if (object->Position().y < -1.5f) object->Destroy();
}

void ApeMountainSC::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = PlayerBehind(*other))
        player->OnTakeDamage(std::make_shared<CollisionDamage>(_damage), _ape, false);
}

// ---- His end ----

void ApeBoss::DoOnDeath() {
    for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>())
        if (rocket->GetOwner() == this) rocket->Explode();
    if (LaserSpawnPosition->IsActive()) SyncStopLaserAttackRPC();
    LeaveWreck(*this, DestroyedVizu);
    NonMatrixMovingEnemies::DoOnDeath();
}
