#include "game/bosses/snow/DrillBossEnemy.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(DrillBossEnemy, NonMatrixMovingEnemies, DestroyedVersion, LittleDrill, DrillBossBullet,
         Marker, LittleMarker, UpperBody, DrillTransform, CircleBulletPositions,
         CircleSpawnPosTransform, Lasers, BeamMarkers, MaxSpawnObjects, RotationSpeed,
         LaserSpeedRotate, DrillRotatespeed, DelayForAtPos, DelayForAttacking)
DESCRIBE_MORE(DrillBossEnemy, AnimationEvent_StartSmoke, TurnOffCollider, StopDrilling)
MASTER_CALLS(DrillBossEnemy, SyncDrillBossAttack, SyncDrillBossBodyRotate,
             SyncDrillBossChargerLaser, SyncDrillBossHide, SyncDrillBossIndicators,
             SyncDrillBossLaserAttack, SyncDrillBossTarget, SyncDrillSound, SyncDrullBossSound)
DESCRIBE(DrillBossBullet, StraightShot)
DESCRIBE(DrillBossLaserDamage, ContactDamage)

void DrillBossEnemy::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    Col = object->Get<class Collider>();
    heading = UpperBody->Rotation();
    whirringSound = OneTimeSound::PlaySingleSound_Looped("DrillBoss_Rotating_Top");
}

void DrillBossEnemy::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsHeld()) return;
    DrillTransform->SetLocalRotation(DrillTransform->LocalRotation() *
                                     Quaternion::Euler(0, 0, DrillRotatespeed * FrameTime()));
    if (_isRotatingBack)
        TurnTowards(*object, heading * Vector3::Forward(), RotationSpeed * FrameTime());
    TurnTower();
    if (IsAligned()) _isRotatingBack = false;
    CircleSpawnPosTransform->SetRotation(Quaternion::Look(-Vector3::Forward()));
}

// ---- The tower ----

void DrillBossEnemy::TurnTower() {
    UpperBody->SetRotation(heading);
    float maxDegrees = RotationSpeed * FrameTime();
    if (tower == Tower::Sweeps)
        UpperBody->SetRotation(Quaternion::Euler(0, LaserSpeedRotate * FrameTime(), 0) * heading);
    else if (tower == Tower::TurnsBack)
        TurnTowards(*UpperBody, object->Forward(), maxDegrees);
    else if (tower == Tower::Follows && _target)
        TurnTowards(*UpperBody, (_target->Position() - object->Position()).Flat(), maxDegrees);
    heading = UpperBody->Rotation();
}

void DrillBossEnemy::SetTarget(SceneObject* target) {
    _target = target;
    SendToOthers("SyncDrillBossTarget", {GetViewId(target)});
}

void DrillBossEnemy::SyncDrillBossTarget(int targetsView) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) _target = player;
}

void DrillBossEnemy::StartRotate() {
    Share("SyncDrillBossBodyRotate", {true});
}

void DrillBossEnemy::StartRotateBack() {
    Share("SyncDrillBossBodyRotate", {false});
    _isRotatingBack = true;
}

void DrillBossEnemy::SyncDrillBossBodyRotate(bool isFollowing) {
    tower = isFollowing ? Tower::Follows : Tower::Stands;
}

bool DrillBossEnemy::IsAimed() const {
    return _target &&
           Faces(*UpperBody, (_target->Position() - object->Position()).Flat().Normalized());
}

bool DrillBossEnemy::IsAligned() const {
    return Faces(*UpperBody, object->Forward(), 0.2f);
}

// ---- Its beams ----

// The stalks of its lamps fold out, and lines show where the beams will begin.
void DrillBossEnemy::SyncDrillBossChargerLaser(float seconds) {
    animator->SetBool("Laser", true);
    DangerSign::Show(*BeamMarkers, seconds);
}

void DrillBossEnemy::StartLaserAttack() {
    Share("SyncDrillBossLaserAttack", {true});
}

void DrillBossEnemy::StopLaserAttack() {
    Share("SyncDrillBossLaserAttack", {false});
}

void DrillBossEnemy::SyncDrillBossLaserAttack(bool isFiring) {
    tower = isFiring ? Tower::Sweeps : Tower::TurnsBack;
    animator->SetBool("Laser", isFiring);
    for (const Ref<SceneObject>& laser : Lasers) laser->SetActive(isFiring);
    firingSound =
        isFiring ? OneTimeSound::PlaySingleSound_Looped("DrillBoss_Laser_Attack") : SoundLoop();
}

std::shared_ptr<Damage> DrillBossLaserDamage::CreateDamage() const {
    return std::make_shared<RangedDamage>(enemy->Stats()->CurrentDamage, enemy);
}

// ---- Little Drills and the ring of shots ----

void DrillBossEnemy::Attack() {
    if (AttackType == DrillBossAttackTypes::ShootAttack) return;  // the beams hurt by themselves
    StopAttack();
    if (AttackType == DrillBossAttackTypes::SpawnAttack) return ReleaseDrills();
    Share("SyncDrillBossAttack");
}

// Picks places along the near or the far wall, whichever is farther from the boss.
bool DrillBossEnemy::StartIndicator(float seconds) {
    constexpr float minFromWall = 1.5f, maxFromWall = 4.5f, minFromPlayers = 2;
    Area arena = Arena(0.5f), band = Arena(0.5f, 0.5f, minFromWall, minFromWall);
    if (object->Position().z >= (arena.from.z + arena.to.z) / 2)
        band.to.z = band.from.z + maxFromWall - minFromWall;
    else
        band.from.z = band.to.z - maxFromWall + minFromWall;
    Spot spot = Spot(band).OnFreeTile();
    for (const auto& player : ResourcesManager::Instance->AllPlayers)
        if (player) spot.AtLeast(player->object->Position(), minFromPlayers);
    _littleDrillSpots.clear();
    for (int i = 0; i < std::min(MaxSpawnObjects - SpawnObjects, 2); ++i) {
        Vector3 place = spot.Choose();
        _littleDrillSpots.push_back(place);
        spot.AtLeast(place, 1);
        Share("SyncDrillBossIndicators", {place, seconds});
    }
    return !_littleDrillSpots.empty();
}

void DrillBossEnemy::SyncDrillBossIndicators(Vector3 place, float seconds) {
    animator->SetTrigger("Hatch");
    ParticleManager::ShowAt("DrillDigIn", place);
    DangerSign::Lay(LittleMarker, place, seconds, *object);
}

void DrillBossEnemy::ReleaseDrills() {
    Share("SyncDrullBossSound", {"DrillBoss_Spawn_Drill"});
    for (Vector3 place : std::exchange(_littleDrillSpots, {})) {
        auto* drill = dynamic_cast<DrillEnemy*>(
            CreateEnemy(LittleDrill, place, Quaternion::Euler(0, 180, 0)));
        if (!drill) continue;
        drill->SetDrillBoss(this);
        drill->SetIsSpawned();
        JoinFight(*drill, "SyncDrillEnemySpawn", {object->Get<NetworkView>()->ViewID});
    }
}

void DrillBossEnemy::SyncDrillBossAttack() {
    animator->SetTrigger("Ring");
    StartRoutine(FireRing());
}

Routine DrillBossEnemy::FireRing() {
    co_await ActiveSeconds(DelayForAttacking);
    Shoot(*this, DrillBossBullet, CircleBulletPositions,
          {.sound = "DrillBoss_Shoot", .threat = "DrillBossBullet"});
    tower = Tower::Follows;
}

// ---- Under the ground and up again ----

void DrillBossEnemy::StartDrilling() {
    DrillFinished = IsHidden;  // a restarted tree may find it already underground
    if (IsHidden) return;
    animator->SetBool("Drill", true);
    animator->Play("Down");
    Share("SyncDrullBossSound", {"DrillBoss_Down"});
}

bool DrillBossEnemy::IsDigging() const {
    return animator->GetBool("Drill");
}

void DrillBossEnemy::AnimationEvent_StartSmoke() {
    ParticleManager::ShowAt("DrillBossDigIn", object->Position());
}

void DrillBossEnemy::TurnOffCollider() {
    if (IsOwner()) Share("SyncDrillBossHide", {true});
}

void DrillBossEnemy::Move() {
    StopMove();
    Area inner = Arena(2.5f, 2.5f, 2.5f, 3);
    Vector3 place = _target ? inner.Clamp(_target->Position()).Flat() : Spot(inner).Choose();
    Share("SyncDrillSound", {place});
    StartRoutine(DelayAtPos());
}

void DrillBossEnemy::SyncDrillSound(Vector3 place) {
    object->Get<PoseMirror>()->JumpTo(place);
    Sound::Play("Drill_Up");
    AnimationEvent_StartSmoke();
    DangerSign::Lay(Marker, place, DelayForAtPos, *object);
}

Routine DrillBossEnemy::DelayAtPos() {
    co_await ActiveSeconds(DelayForAtPos);
    AtPosition = true;
    animator->SetBool("Drill", false);
    Share("SyncDrillBossHide", {false});
    Share("SyncDrullBossSound", {"DrillBoss_Up"});
}

void DrillBossEnemy::SyncDrillBossHide(bool isHidden) {
    IsHidden = isHidden;
    Col->SetEnabled(!isHidden);
}

void DrillBossEnemy::SyncDrullBossSound(std::string sound) {
    bool isUp = sound == "DrillBoss_Up", isDown = sound == "DrillBoss_Down";
    if (!isUp && !isDown && sound != "DrillBoss_Spawn_Drill") return;  // untrusted remote input
    Sound::Play(sound);
    if (isUp || isDown) StartRoutine(SetWhirring(isUp, isUp ? 0.5f : 1));
}

Routine DrillBossEnemy::SetWhirring(bool isOn, float delay) {
    co_await ActiveSeconds(delay);
    whirringSound =
        isOn ? OneTimeSound::PlaySingleSound_Looped("DrillBoss_Rotating_Top") : SoundLoop();
}

// ---- Death ----

void DrillBossEnemy::DoOnDeath() {
    if (SceneObject* wreck = LeaveWreck(*this, DestroyedVersion))
        wreck->Get<DestroyedBosses>()->SetTurretRotation(UpperBody->LocalRotation());
    NonMatrixMovingEnemies::DoOnDeath();
}
