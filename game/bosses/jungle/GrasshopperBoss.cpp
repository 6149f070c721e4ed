#include "game/bosses/jungle/GrasshopperBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/Arena.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(GrasshopperBoss, Grasshopper, DestroyedVersion, ObjectToInstantiateLittleGrasshopper,
         BodyToRotate, RandomSpawnPositions, ShootEffectSpawnPos, Timer, _percent)
MASTER_CALLS(GrasshopperBoss, SyncBulletForInstantiate, SyncGrasshopperBossAtacks,
             SyncHopperBossShootChargeEffect, SyncTarget)
DESCRIBE(SpawnLittleGrssshopper, Component, RotateSpeed, LittleGrasshopper, DestroyedVersionEgg,
         Marker)

void GrasshopperBoss::CheckContent(ContentReport& report) const {
    Grasshopper::CheckContent(report);
    report.Check(!RandomSpawnPositions.empty(), "RandomSpawnPositions needs at least one entry");
}

void GrasshopperBoss::OnFrame() {
    Grasshopper::OnFrame();
    if (!IsAlive() || !_target || IsHeld()) return;
    TurnTowards(*BodyToRotate, FlatDirection(object->Position(), _target->Position()),
                _rotationSpeed * FrameTime());
}

void GrasshopperBoss::SetTarget(SceneObject* target, float rotationSpeed) {
    _target = target;
    _rotationSpeed = rotationSpeed;
    SendToOthers("SyncTarget", {GetViewId(target), rotationSpeed});
}

void GrasshopperBoss::SyncTarget(int targetsView, float rotationSpeed) {
    if (SceneObject* player = FindPlayerByViewId(targetsView)) _target = player;
    _rotationSpeed = rotationSpeed;
}

// ---- Leaps ----

Vector3 GrasshopperBoss::ChooseDestination() {
    return Arena(2).Clamp(_target ? _target->Position() : object->Position()).Flat();
}

void GrasshopperBoss::Land() {
    Grasshopper::Land();
    ParticleManager::ShowAt("ApeShockwave", object->Position() + Vector3{0, 0.1f, 0});
}

// ---- Series of shots ----

void GrasshopperBoss::StartShoot(float rotationSpeed) {
    ShootActionActive = true;
    StartRoutine(FireSeries(rotationSpeed));
}

void GrasshopperBoss::SyncHopperBossShootChargeEffect() {
    animator->SetTrigger("Spin");
}

// The drum turns so slowly while he fires that a player can outrun it.
Routine GrasshopperBoss::FireSeries(float rotationSpeed) {
    constexpr int shots = 8;
    constexpr float charge = 1.5f;
    Share("SyncHopperBossShootChargeEffect");
    co_await ActiveSeconds(charge);
    if (_target) SetTarget(_target.Get(), rotationSpeed);
    for (int i = 0; i < shots && _target; ++i) {
        co_await ActiveSeconds(Timer);
        Share("SyncGrasshopperBossAtacks", {Chance().Range(0, int(RandomSpawnPositions.size())),
                                            BodyToRotate->Rotation().EulerAngles().y});
    }
    ShootActionActive = false;
}

void GrasshopperBoss::SyncGrasshopperBossAtacks(int muzzle, float heading) {
    if (muzzle < 0 || size_t(muzzle) >= RandomSpawnPositions.size())
        return LogError("GrasshopperBoss has no muzzle ", muzzle);
    BodyToRotate->SetRotation(Quaternion::Euler(0, heading, 0));
    Projectile* shot = FireFromDrum(*this, GrasshopperBullet, RandomSpawnPositions[size_t(muzzle)],
                                    *ShootEffectSpawnPos);
    if (!shot) return;
    if (auto* bullet = dynamic_cast<::GrasshopperBullet*>(shot))
        bullet->SetSpeedForStrongerBossVersion(_percent);
    WarnBot(*shot->object, "MajorHopper_Shoot");
}

Projectile* FireFromDrum(EnemyBehavior& hopper, const Template<Projectile>& bullet,
                         const Ref<SceneObject>& muzzle, const SceneObject& flashPlace) {
    SceneObject* flash = ParticleManager::ShowAt("HopperBossShootEffect", flashPlace.Position());
    if (flash) flash->SetRotation(Quaternion::Look(-flashPlace.Forward()));
    SoundOptions deep;
    deep.pitch = 0.5f;
    Sound::Play("Major_Hopper_Shoot", deep);
    auto shots = ShootFrom({muzzle}, bullet, &hopper);
    return shots.empty() ? nullptr : shots.front();
}

// ---- Eggs ----

void GrasshopperBoss::StartInstantiate(Vector3 place) {
    Share("SyncBulletForInstantiate", {place});
}

void GrasshopperBoss::SyncBulletForInstantiate(Vector3 place) {
    animator->Play("Lay");
    Sound::Play("GrasshopperBoss_SpawningClones");
    StartRoutine(LayEgg(place));
}

Routine GrasshopperBoss::LayEgg(Vector3 place) {
    co_await ActiveSeconds(0.4f);
    Vector3 from = object->Position() + Vector3{0, 1, 0};
    if (auto* egg = Create(ObjectToInstantiateLittleGrasshopper, from)) egg->Throw(place, *this);
    Sound::Play("Major_Hopper_SpawningClones");
}

void SpawnLittleGrssshopper::Throw(Vector3 place, GrasshopperBoss& boss) {
    _destination = place;
    _grasshopperBossSC = &boss;
    flight.Launch(*object->Get<Body>(), place, boss.Height, boss.Gravity);
    DangerSign::Lay(Marker, place, flight.TimeLeft(*object->Get<Body>()), *object);
}

void SpawnLittleGrssshopper::OnFrame() {
    Body& body = *object->Get<Body>();
    if (Roster::Present->EnemyDictionary.IsEmpty()) return object->Destroy();
    if (IsStagePaused()) return flight.Hold(body);
    flight.GoOn(body);
    object->SetRotation(object->Rotation() * Quaternion::Euler(RotateSpeed * FrameTime(), 0, 0));
    if (object->Position().y <= 0) Hatch();
}

void SpawnLittleGrssshopper::Hatch() {
    Vector3 place = object->Position().Flat();
    ParticleManager::ShowAt("HopperEggEffect", place + Vector3{0, 0.5f, 0});
    Create(DestroyedVersionEgg, place + Vector3{0, 0.5f, 0}, object->Rotation());
    Sound::Play("Breaking_Barrel");
    object->Destroy();
    if (!PhotonNetworkExtension::ControlsEnemies()) return;
    EnemyBehavior* little =
        CreateEnemy(LittleGrasshopper, _destination, Quaternion::Euler(0, 180, 0));
    if (!little) return;
    if (_grasshopperBossSC)
        static_cast<Grasshopper*>(little)->SetGrasshopperBossSC(_grasshopperBossSC);
    JoinFight(*little, "JoinRemote");
}

// ---- Death ----

void GrasshopperBoss::DoOnDeath() {
    LeaveHopperWreck(*this, DestroyedVersion, *BodyToRotate);
    Grasshopper::DoOnDeath();
}

void LeaveHopperWreck(const EnemyBehavior& hopper, const Template<DestroyedBosses>& wreck,
                      const SceneObject& upperBody) {
    if (SceneObject* remains = LeaveWreck(hopper, wreck, true))
        remains->Get<DestroyedBosses>()->SetTurretRotation(upperBody.LocalRotation());
}
