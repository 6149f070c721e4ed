#include "game/bosses/jungle/BuzzBossForTutorial.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/Steering.h"
#include "game/services/OneTimeSound.h"
#include "game/services/ParticleManager.h"
#include "game/services/PrefabManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(BuzzBossForTutorial, NonMatrixMovingEnemies, DestroyedVersion, RocketSign, SpawnPositions,
         SpawnPos, TimeForMoveAttackBullets)
DESCRIBE(BuzzBossTutorialCinematic, Component, Propeler1, Propeler2, PropelerRotateSpeed)

void BuzzBossForTutorial::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    rotor = OneTimeSound::PlaySingleSound_Looped("Private_Boss_Choppy");
}

void BuzzBossForTutorial::OnFrame() {
    animator->SetEnabled(!IsStagePaused());
    NonMatrixMovingEnemies::OnFrame();
}

// ---- Flight ----

void BuzzBossForTutorial::FlyTo(float x) {
    Area arena = Arena(2);
    _destination = object->Position();
    _destination.x = std::clamp(x, arena.from.x, arena.to.x);
    bool isLeft = _destination.x < object->Position().x;
    animator->SetBool("Left", isLeft);
    animator->SetBool("Right", !isLeft);
    StartMove();
}

void BuzzBossForTutorial::SweepToOtherSide(bool isSlow) {
    _slowAttack = isSlow;
    _moveAttackTimer = 0;
    _goLeft = !_goLeft;
    FlyTo(_goLeft ? Arena().from.x : Arena().to.x);
}

void BuzzBossForTutorial::FlyOver(float x) {
    _slowAttack = false;
    FlyTo(x);
}

bool BuzzBossForTutorial::IsThere() const {
    return IsAt(*object, _destination);
}

void BuzzBossForTutorial::StopMove() {
    NonMatrixMovingEnemies::StopMove();
    animator->SetBool("Left", false);
    animator->SetBool("Right", false);
}

void BuzzBossForTutorial::Move() {
    StepTowards(*object, _destination, StepLength() * (_slowAttack ? 1 : 2));
    if (!_slowAttack || IsThere() || (_moveAttackTimer -= FrameTime()) > 0) return;
    _moveAttackTimer = TimeForMoveAttackBullets;
    Share("SyncEnemyBullet", {object->Position(), 0.0f, true});
}

// ---- Shots ----

void BuzzBossForTutorial::Attack() {
    StopAttack();
    Share("SyncEnemyBullet", {object->Position(), 0.0f, false});
}

void BuzzBossForTutorial::AttackMultiplayer(Vector3 place, float, bool isRocket) {
    animator->SetTrigger(isRocket ? "OneCannon" : "MoreCannons");
    StartRoutine(Fire(place, isRocket));
}

// From where he stood on his own client.
Routine BuzzBossForTutorial::Fire(Vector3 place, bool isRocket) {
    if (isRocket) MarkWay(place);
    co_await StageSeconds(isRocket ? 0.35f : 0.5f);
    Vector3 offset = place - object->Position();
    Sound::Play(isRocket ? "GeneralVizu_Rockets" : "Lieutenant_Zudir_Shoot");
    const PrefabManager& templates = *PrefabManager::Instance;
    Muzzles muzzles = SpawnPositions;
    if (isRocket) muzzles.assign(1, SpawnPos);
    for (Projectile* shot : ShootFrom(
             muzzles,
             isRocket ? templates.BuzzBossTutorialRocketBullet : templates.BuzzBossTutorialBullet,
             this)) {
        shot->object->SetPosition(shot->object->Position() + offset);
        SceneObject* flash =
            ParticleManager::ShowAt("MortarShoot", shot->object->Position() + Vector3{0, 1.8f, 0});
        if (flash) flash->SetRotation(shot->object->Rotation());
    }
}

void BuzzBossForTutorial::MarkWay(Vector3 place) const {
    SceneObject* line = Create(RocketSign, place.Flat(), object->Rotation());
    if (!line) return;
    line->SetLocalScale({0.5f, 1, place.z - Arena().from.z});
    line->DestroyAfter(1.5f);
}

void BuzzBossForTutorial::DoOnDeath() {
    if (GameControl::Instance) GameControl::Instance->BossAlive = false;
    LeaveWreck(*this, DestroyedVersion);
    NonMatrixMovingEnemies::DoOnDeath();
}

void BuzzBossTutorialCinematic::OnFrame() {
    Quaternion turn = Quaternion::Euler(0, PropelerRotateSpeed * FrameTime(), 0);
    for (const Ref<SceneObject>& propeller : {Propeler1, Propeler2})
        propeller->SetLocalRotation(propeller->LocalRotation() * turn);
}
