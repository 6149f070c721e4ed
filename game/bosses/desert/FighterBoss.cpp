#include "game/bosses/desert/FighterBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(FighterBoss, StrikingEnemy, FighterBossRegularBullet, FighterBossWallSpayedBullet,
         RotateBulletSpawnPos, BulletSpawnPosition, ResetTimerForRegularBullets, RotateAtackAnim,
         StopRotateAttackAnim, StartWallAttackAnim)
MASTER_CALLS(FighterBoss, SyncBombingAttack, SyncRotatingAttack, SyncSound)
DESCRIBE(FighterBossWallSprayedBullet, StraightShot, SprayedBullets, SpawnPositionsParent, Offset,
         FighterBossWallSprayingBullets)

void FighterBoss::CheckContent(ContentReport& report) const {
    report.Check(ResetTimerForRegularBullets > 0 && NumberOfLightings > 0,
                 "ResetTimerForRegularBullets and NumberOfLightings must be above 0");
}

void FighterBoss::OnFrame() {
    StrikingEnemy::OnFrame();
    if (!IsAlive() || IsDead || IsHeld()) return;
    IsOwner() ? TurnBack() : FollowOwner();
}

// ---- Its heads ----

bool FighterBoss::FacesTarget() const {
    constexpr float tolerance = 3;  // the target keeps moving
    return _target &&
           Faces(*RotatingBody, FlatDirection(object->Position(), _target->Position()), tolerance);
}

// The body always turns back to 0 degrees in the same direction, like a screw.
void FighterBoss::TurnBack() {
    float maxDegrees = _rotationSpeed * FrameTime();
    if (_isRotating) {
        float angle = RotatingBody->LocalRotation().EulerAngles().y;
        RotatingBody->SetLocalRotation(Quaternion::Euler(0, MoveTowards(angle, 0, maxDegrees), 0));
    }
    if (!_startRotateAttack) LeanTowards(*RotateBulletSpawnPos, 0, maxDegrees);
}

void FighterBoss::WriteState(Values& state) const {
    state = {RotatingBody->LocalRotation(), RotateBulletSpawnPos->LocalRotation()};
}

void FighterBoss::ReadState(const Values& state) {
    bodyGoal = *state[0].As<Quaternion>();
    headGoal = *state[1].As<Quaternion>();
}

void FighterBoss::FollowOwner() {
    constexpr float fraction = 0.25f;  // of the remaining turn, per frame
    RotatingBody->SetLocalRotation(Slerp(RotatingBody->LocalRotation(), bodyGoal, fraction));
    RotateBulletSpawnPos->SetLocalRotation(
        Slerp(RotateBulletSpawnPos->LocalRotation(), headGoal, fraction));
}

// ---- Attacks ----

void FighterBoss::StartAttack() {
    StrikingEnemy::StartAttack();
    bool isSpin = AttackType == FighterBossAttackTypes::RotatingAttack;
    bool isRock = AttackType == FighterBossAttackTypes::WallSprayedAttack;
    animator->SetBool("Rotate", isSpin);
    animator->SetBool("Shoot", isRock);
    if (!isSpin)
        Share("SyncSound", {isRock ? "Priest_Boss_Shoot" : "Priest_Boss_Ground_Indicator"});
}

void FighterBoss::StopAttack() {
    StrikingEnemy::StopAttack();
    animator->SetBool("Rotate", false);
    animator->SetBool("Shoot", false);
    _startRotateAttack = false;
}

void FighterBoss::Attack() {
    if (_startRotateAttack) Spin();
    if (AttackType != FighterBossAttackTypes::BombingAttack) return;
    StopAttack();
    BeginStrikes();
}

void FighterBoss::RotateAtackAnim() {
    _startRotateAttack = true;
    _timerForRegularBullets = 0;
}

void FighterBoss::Spin() {
    RotateBulletSpawnPos->SetLocalRotation(RotateBulletSpawnPos->LocalRotation() *
                                           Quaternion::Euler(0, _rotationSpeed * FrameTime(), 0));
    if ((_timerForRegularBullets -= FrameTime()) > 0) return;
    _timerForRegularBullets = ResetTimerForRegularBullets;
    Share("SyncRotatingAttack",
          {BulletSpawnPosition->Position(), BulletSpawnPosition->Rotation().EulerAngles()});
}

void FighterBoss::SyncRotatingAttack(Vector3 position, Vector3 angles) {
    Shoot(*this, FighterBossRegularBullet, position, Quaternion::Euler(angles),
          {.threat = "ProphetRotate"});
}

void FighterBoss::Strike(Vector3 position) {
    Share("SyncBombingAttack", {position});
}

void FighterBoss::StartWallAttackAnim() {
    Shoot(*this, FighterBossWallSpayedBullet, {BulletSpawnPosition},
          {.flash = "MortarShoot", .threat = "ProphetRock"});
    AttackFinished = true;
}

void FighterBoss::SyncSound(std::string name) {
    Sound::Play(name);
}

// ---- Its rock ----

void FighterBossWallSprayedBullet::OnTriggerEnter(Collider* other) {
    bool isWall = IsWallOrDoor(*other);
    if (!isWall && !OwningPlayer(*other)) return;
    ParticleManager::ShowAt("RockHitEffect", object->Position());
    if (isWall) Split();
    StraightShot::OnTriggerEnter(other);
}

void FighterBossWallSprayedBullet::Split() {
    Sound::Play("Priest_Boss_Earth_Projectile");
    if (auto wall = WallAhead(*object, 2, AllWalls)) {
        SpawnPositionsParent->SetPosition(wall->point + wall->normal * Offset);
        SpawnPositionsParent->SetRotation(Quaternion::Look(-wall->normal));
    }
    for (Projectile* piece : BurstInto(FighterBossWallSprayingBullets, SprayedBullets))
        WarnBot(*piece->object, "ProphetRock");
}
