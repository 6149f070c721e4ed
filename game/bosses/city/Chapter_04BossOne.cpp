#include "game/bosses/city/Chapter_04BossOne.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"

DESCRIBE(Chapter_04BossOne, NonMatrixMovingEnemies, GroundBullet, Ch_04BossOneHorizontalBullet,
         Ch_04BossOneVerticalBullet, Indicator, SpawnPos, RotateSpeed, Gravity, Height,
         TimeForNextJump, DistFromNextJumpPos, MaxNumOfJumps, MaxNumOfMoves, NumOfVerticalBombs,
         NumOfHorizontalBombs)
DESCRIBE_MORE(Chapter_04BossOne, DistAroundPlayerVer, DistAroundPlayerHor, DistForVerticalBullets,
              DistForHorizontalBullets, TimeToExplodeNextHorizontalBomb, Shoot_AnimEvent,
              ShootRafal_AnimEvent)
MASTER_CALLS(Chapter_04BossOne, SyncHorizontalBombAttack, SyncJump, SyncJumpStampAttack,
             SyncVerticalBombAttack)
DESCRIBE(Ch_04BossOneParabolBullet, LobbedShot, SpawnPositions, Ch_04BossOneSplitBullet)

using enum Ch_04BossOneAttackTypes;

void Chapter_04BossOne::CheckContent(ContentReport& report) const {
    report.Check(Gravity < 0 && Height > 0, "Gravity must be below 0, Height above 0");
}

void Chapter_04BossOne::OnFrame() {
    NonMatrixMovingEnemies::OnFrame();
    switch (leap.Advance()) {
        case Leap::Crouches:
            return PlayClip("Crouch");
        case Leap::TakesOff:
            Sound::Play("FrogBoss_Jump");
            return animator->SetBool("Jump", true);
        case Leap::ComesDown:
            return animator->SetBool("Jump", false);  // feet first
        case Leap::Lands:
            return Land();
        case Leap::Nothing:
            return;
    }
}

void Chapter_04BossOne::TurnTo(Vector3 position) {
    TurnTowards(*object, FlatDirection(object->Position(), position), RotateSpeed * FrameTime());
}

// Never interrupts the death clip: the stage waits for it to end.
void Chapter_04BossOne::PlayClip(const char* gesture) {
    if (!IsDead) animator->Play(gesture);
}

void Chapter_04BossOne::StartMove() {
    NonMatrixMovingEnemies::StartMove();
    restrictedPositions = {object->Position().Flat()};
}

void Chapter_04BossOne::StartAttack() {
    NonMatrixMovingEnemies::StartAttack();
    restrictedPositions = {object->Position().Flat()};
    _shootOnce = false;
}

void Chapter_04BossOne::StopAttack() {
    NonMatrixMovingEnemies::StopAttack();
    for (const char* pose : {"Shoot", "ShootRafal"}) animator->SetBool(pose, false);
}

void Chapter_04BossOne::Move() {
    if (leap.IsOn()) return;
    if (int(restrictedPositions.size()) > MaxNumOfMoves) return StopMove();
    JumpAwayFrom({object->Position()});
}

void Chapter_04BossOne::Attack() {
    if (leap.IsOn()) return;
    if (AttackType == JumpAttack) {
        if (int(restrictedPositions.size()) > MaxNumOfJumps) return StopAttack();
        return JumpAwayFrom(restrictedPositions);
    }
    if (!_targetToShoot) _targetToShoot = FindClosestPlayer();
    if (_targetToShoot) TurnTo(_targetToShoot->Position());
    animator->SetBool("Shoot", AttackType == HorizontalBombAttack);
    animator->SetBool("ShootRafal", AttackType == VerticalBombAttack);
    if (_shootOnce) FireHorizontalBomb();
}

// ---- Jumps ----

void Chapter_04BossOne::JumpAwayFrom(const std::vector<Vector3>& positions) {
    Vector3 position = Spot(Arena(1, 1, 2, 3)).AwayFrom(positions, DistFromNextJumpPos).Choose();
    restrictedPositions.push_back(position);
    Share("SyncJump", {position});
}

void Chapter_04BossOne::SyncJump(Vector3 position) {
    leap.Start(*this, {position, Height, Gravity, Indicator, TimeForNextJump});
}

void Chapter_04BossOne::Land() {
    PlayClip("Land");
    ParticleManager::ShowAt("JumpLandPuff", object->Position() + Vector3{0, 0.1f, 0});
    if (StartAttacking && !IsDead) Share("SyncJumpStampAttack", {object->Position()});
}

void Chapter_04BossOne::SyncJumpStampAttack(Vector3 position) {
    SceneObject* puddle = Create(GroundBullet, position.Flat());
    if (!puddle) return;
    GroundBullets.push_back(puddle);
    WarnBot(*puddle, "JumperZudedBossJump");
}

bool Chapter_04BossOne::HasPuddles() const {
    return std::ranges::any_of(GroundBullets, [](auto& puddle) { return bool(puddle); });
}

// ---- Bombs ----

Vector3 Chapter_04BossOne::ChooseImpact(float radius, float minDistance) {
    Vector3 target = (_targetToShoot ? _targetToShoot : object)->Position();
    Vector3 position = Spot(Arena(0.5f))
                           .Within(target, radius)
                           .AwayFrom(restrictedPositions, minDistance)
                           .Choose();
    restrictedPositions.push_back(position);
    return position;
}

void Chapter_04BossOne::ShootRafal_AnimEvent() {
    if (!StartAttacking) return;
    Vector3 position = ChooseImpact(DistAroundPlayerVer, DistForVerticalBullets);
    Share("SyncVerticalBombAttack", {SpawnPos->Position(), position});
    if (int(restrictedPositions.size()) > NumOfVerticalBombs) StopAttack();
}

void Chapter_04BossOne::FireHorizontalBomb() {
    Vector3 position = ChooseImpact(DistAroundPlayerHor, DistForHorizontalBullets);
    int number = int(restrictedPositions.size()) - 1;
    Share("SyncHorizontalBombAttack",
          {SpawnPos->Position(), position, float(number) * TimeToExplodeNextHorizontalBomb});
    if (number >= NumOfHorizontalBombs) StopAttack();
}

static LobbedShot* LobBomb(EnemyBehavior& frog, const Template<Projectile>& bomb, Vector3 muzzle,
                           Vector3 position, const char* sound) {
    constexpr float angle = 65;
    return Lob(frog, bomb, muzzle, position, angle,
               {.flash = "MortarShoot",
                .sound = sound,
                .threat = "JumperZudedBossParabol",
                .impact = position});
}

void Chapter_04BossOne::SyncVerticalBombAttack(Vector3 muzzle, Vector3 position) {
    LobBomb(*this, Ch_04BossOneVerticalBullet, muzzle, position, "FrogBoss_AttackVertical");
}

void Chapter_04BossOne::SyncHorizontalBombAttack(Vector3 muzzle, Vector3 position, float fuse) {
    bool isFirst = fuse <= TimeToExplodeNextHorizontalBomb;  // only this one makes a sound
    LobbedShot* bomb = LobBomb(*this, Ch_04BossOneHorizontalBullet, muzzle, position,
                               isFirst ? "FrogBoss_AttackHorizontal" : "");
    if (auto* timedBomb = dynamic_cast<Ch_04BossOneParabolBullet*>(bomb))
        timedBomb->TimeToExplode = fuse;
}

void Ch_04BossOneParabolBullet::Land() {
    if (TimeToExplode <= 0) return Burst();
    object->SetPosition(object->Position().Flat());
    object->Get<Body>()->isKinematic = true;
    _startTimer = true;
    DangerSign::Lay(Sign, object->Position(), TimeToExplode, *object);
}

void Ch_04BossOneParabolBullet::Fly() {
    if (!_startTimer) return LobbedShot::Fly();
    TimeToExplode -= FrameTime();
    if (TimeToExplode <= 0) Burst();
}

void Ch_04BossOneParabolBullet::Burst() {
    object->SetRotation({});  // brings the muzzles back to level
    for (Projectile* piece : BurstInto(Ch_04BossOneSplitBullet, SpawnPositions, 0.4f))
        WarnBot(*piece->object, "JumperZudedBossBullet");
    LobbedShot::Land();
}
