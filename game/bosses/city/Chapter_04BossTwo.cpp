#include "game/bosses/city/Chapter_04BossTwo.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/city/Chapter_04BossTwoShots.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04BossTwo, GlidingEnemy, Ch_04BossTwoSprayedBullet, Ch_04BossTwoWallBullet,
         Ch_04BossTwoDropedBullet, BulletSpawnPos, BombSpawnPos, SprayingBulletPos, MaxNumOfBombs,
         DistanceFromBombs, LessSpeedInPercent, PercentForSpeedUpBullets, StrongerVersion)
DESCRIBE_MORE(Chapter_04BossTwo, WindUpSound, SprayedAttack_AnimEvent, WallAttack_AnimEvent,
              ThrowAttack_AnimEvent)
MASTER_CALLS(Chapter_04BossTwo, SyncSprayedAttack, SyncThrowAttack, SyncWallAttack)

void Chapter_04BossTwo::StartAttack() {
    GlidingEnemy::StartAttack();
    animator->SetInteger("Kind", int(AttackType));
}

void Chapter_04BossTwo::WindUpSound() {
    Sound::Play("BossTwo_WindUp");
}

// Ends the attack when its clip reaches the shot. False on clients that don't control the boss.
bool Chapter_04BossTwo::Release() {
    bool isAttacking = StartAttacking;
    StopAttack();
    return isAttacking;
}

// ---- The fan ----

void Chapter_04BossTwo::SprayedAttack_AnimEvent() {
    if (Release()) Share("SyncSprayedAttack");
}

void Chapter_04BossTwo::SyncSprayedAttack() {
    bool isMiddle = true;
    for (Projectile* shot : Shoot(*this, Ch_04BossTwoSprayedBullet, SprayingBulletPos,
                                  {.flash = "MortarShoot",
                                  .sound = "BossTwo_SprayedAttack",
                                  .threat = "ZudedBossBigBullet"})) {
        auto& ball = static_cast<::Ch_04BossTwoSprayedBullet&>(*shot);
        if (!isMiddle || StrongerVersion) ball.Speed *= BallSpeedFactor();
        if (isMiddle) ball.Speed *= 1 - LessSpeedInPercent / 100;
        if (StrongerVersion) ball.PieceHaste = BallSpeedFactor();
        isMiddle = false;
    }
}

// ---- The wall shot ----

void Chapter_04BossTwo::WallAttack_AnimEvent() {
    if (Release()) Share("SyncWallAttack", {GetViewId(_target.Get())});
}

void Chapter_04BossTwo::SyncWallAttack(int targetView) {
    if (!IsOwner()) _target = FindPlayerByViewId(targetView);
    for (Projectile* shot : Shoot(*this, Ch_04BossTwoWallBullet, {BulletSpawnPos},
                                  {.flash = "MortarShoot",
                                  .sound = "BossTwo_WallAttack",
                                  .threat = "ZudedBossBigBullet"})) {
        auto& ball = static_cast<::Ch_04BossTwoWallBullet&>(*shot);
        ball._target = _target;
        if (StrongerVersion) ball.Speed *= ball.PieceHaste = BallSpeedFactor();
    }
}

// ---- Rolling balls ----

void Chapter_04BossTwo::ThrowAttack_AnimEvent() {
    Sound::Play("BossTwo_DropedAttack");  // once for all balls
    if (!Release()) return;
    static const std::vector<Vector3> directions{{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};
    Spot spot = Spot(Arena(1, 1, 3, 3)).AwayFrom(object->Position(), DistanceFromBombs);
    for (Vector3 position :
         spot.ChooseBarrage(FindClosestPlayer(), MaxNumOfBombs, DistanceFromBombs))
        Share("SyncThrowAttack", {position, Chance().Pick(directions)});
}

void Chapter_04BossTwo::SyncThrowAttack(Vector3 position, Vector3 direction) {
    constexpr float angle = 65;
    LobbedShot* shot = Lob(*this, Ch_04BossTwoDropedBullet, BombSpawnPos->Position(), position,
                           angle, {.threat = "ZudedBossBulletCollision", .impact = position});
    if (auto* ball = static_cast<::Ch_04BossTwoDropedBullet*>(shot)) ball->_dir = direction;
}
