#include "game/bosses/jungle/BuzzBossForTutorial.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/Roster.h"
#include "game/stage/ScrollingLand.h"
#include "game/stage/StagePause.h"

DESCRIBE(BuzzBossForTutorial, NonMatrixMovingEnemies, DestroyedVersion, BuzzBossTutorialBullet,
         BuzzBossTutorialRocketBullet, RocketSign, SpawnPositions, SpawnPos,
         TimeForMoveAttackBullets, PropellerUpOne, PropellerSideTwo, PropelerRotateSpeed)
DESCRIBE(BuzzBossTutorialCinematic, Component, Propeler1, Propeler2, PropelerRotateSpeed)

static constexpr float SecondsToShot = 0.6f;  // seconds from the warning of his guns to the shot

static void Spin(std::initializer_list<Ref<SceneObject>> propellers, float degreesPerSecond) {
    Quaternion turn = Quaternion::Euler(0, degreesPerSecond * FrameTime(), 0);
    for (const Ref<SceneObject>& propeller : propellers)
        propeller->SetLocalRotation(propeller->LocalRotation() * turn);
}

void BuzzBossForTutorial::OnCreate() {
    NonMatrixMovingEnemies::OnCreate();
    if (const LevelToMatrix* grid = LevelToMatrix::Instance.Get())
        SetStartEndPositin(grid->StartPosition->Position(), grid->EndPosition->Position());
}

void BuzzBossForTutorial::SetStartEndPositin(Vector3 start, Vector3 end) {
    _startMatrixPos = start;
    _endMatrixPos = end;
}

void BuzzBossForTutorial::OnFirstFrame() {
    NonMatrixMovingEnemies::OnFirstFrame();
    Vector3 place = object->Position();
    _leftPosition = {_startMatrixPos.x + 2, place.y, place.z};
    _rightPosition = {_endMatrixPos.x - 2, place.y, place.z};
}

void BuzzBossForTutorial::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    if (!IsAlive() || IsStagePaused()) return;
    Spin({PropellerUpOne, PropellerSideTwo}, PropelerRotateSpeed);
    if (_goToAttackPos && FlyTo(_attackPos, 2)) {
        _goLeft = !_goLeft;
        StopMove();
    } else if (_slowAttack) {
        FireInFlight();
    }
}

// ---- Flight ----

void BuzzBossForTutorial::SetDestinationForAttackPosition(Vector3 destination) {
    _attackPos = destination;
    _attackPos.x = std::clamp(destination.x, _startMatrixPos.x + 2, _endMatrixPos.x - 2);
}

// Leans in the direction of flight. Returns true once he is there.
bool BuzzBossForTutorial::FlyTo(Vector3 place, float speedFactor) {
    bool isLeft = place.x < object->Position().x;
    StepTowards(*object, place, StepLength() * speedFactor);
    bool hasArrived = IsAt(*object, place);
    animator->SetBool("Left", !hasArrived && isLeft);
    animator->SetBool("Right", !hasArrived && !isLeft);
    AtPosition |= hasArrived;
    return hasArrived;
}

bool BuzzBossForTutorial::SweepToOtherSide(float speedFactor) {
    if (!FlyTo(_goLeft ? _leftPosition : _rightPosition, speedFactor)) return false;
    _goLeft = !_goLeft;
    return true;
}

void BuzzBossForTutorial::Move() {
    if (SweepToOtherSide(2)) StopMove();
}

// ---- Shots ----

void BuzzBossForTutorial::FireInFlight() {
    if (SweepToOtherSide(1)) {
        _slowAttack = false;
        _moveAttackTimer = 0;
        return;
    }
    _moveAttackTimer -= FrameTime();
    if (_moveAttackTimer > 0) return;
    _moveAttackTimer = SecondsToShot + TimeForMoveAttackBullets;
    Vector3 end = _goLeft ? _leftPosition : _rightPosition;
    float distance = StepLength() / FrameTime() * SecondsToShot;  // that he covers until the shot
    Share("SyncEnemyBullet", {MoveTowards(object->Position(), end, distance), 0.0f, true});
}

void BuzzBossForTutorial::Attack() {
    StopAttack();
    Share("SyncEnemyBullet", {object->Position(), 0.0f, false});
}

void BuzzBossForTutorial::AttackMultiplayer(Vector3 place, float, bool isRocket) {
    animator->SetTrigger(isRocket ? "OneCannon" : "MoreCannons");
    StartRoutine(Fire(place, isRocket));
}

// The shots start at `place`, where he will be by then on the client that controls him. This
// client's copy may be behind.
Routine BuzzBossForTutorial::Fire(Vector3 place, bool isRocket) {
    if (isRocket) MarkPath(place);
    co_await ActiveSeconds(SecondsToShot);
    Vector3 offset = place - object->Position();
    Sound::Play(isRocket ? "GeneralVizu_Rockets" : "Lieutenant_Zudir_Shoot");
    Muzzles muzzles = SpawnPositions;
    if (isRocket) muzzles.assign(1, SpawnPos);
    for (Projectile* shot : ShootFrom(
             muzzles, isRocket ? BuzzBossTutorialRocketBullet : BuzzBossTutorialBullet, this)) {
        shot->object->SetPosition(shot->object->Position() + offset);
        WarnBot(*shot->object, "Shot");
        SceneObject* flash =
            ParticleManager::ShowAt("MortarShoot", shot->object->Position() + Vector3{0, 1.8f, 0});
        if (flash) flash->SetRotation(shot->object->Rotation());
    }
}

void BuzzBossForTutorial::MarkPath(Vector3 place) {
    DangerSign* line = DangerSign::Lay(RocketSign, place, SecondsToShot, *object);
    if (!line) return;
    float length = place.z - _startMatrixPos.z;
    auto* rocket = dynamic_cast<const HomingRocket*>(Original(BuzzBossTutorialRocketBullet));
    if (rocket) line->Lasts = length / rocket->Speed();
    line->object->SetRotation(object->Rotation());
    line->SetStrip(0.5f, length);
}

// ---- Death ----

// In plane mode the wreck stays behind on the passing land, each part separately.
static void LeaveBehind(SceneObject& wreck) {
    const ScrollingLand* land = ScrollingLand::Present.Get();
    if (!land) return;
    std::vector<SceneObject*> parts = wreck.Children();
    for (SceneObject* part : parts) LeaveBehind(*part);
    land->AttachToLand(wreck);
}

void BuzzBossForTutorial::DoOnDeath() {
    if (Roster::Present) Roster::Present->BossAlive = false;
    if (SceneObject* wreck = LeaveWreck(*this, DestroyedVersion)) LeaveBehind(*wreck);
    NonMatrixMovingEnemies::DoOnDeath();
}

void BuzzBossTutorialCinematic::OnFrame() {
    Spin({Propeler1, Propeler2}, PropelerRotateSpeed);
}
