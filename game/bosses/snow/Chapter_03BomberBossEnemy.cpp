#include "game/bosses/snow/Chapter_03BomberBossEnemy.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Remains.h"
#include "game/enemies/core/Shooting.h"
#include "game/enemies/core/WarnBot.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_03BomberBossEnemy, GlidingEnemy, DestroyedVersion,
         Chapter_03BomberBossParabolBullet, RandomSpawnPositions, SpawnPositons, TimeToTip,
         MaxNumOfRandomBullets, TimeForDelayAfterFirstRandomBullet, TimeToSpawnNextRandomBullet,
         TimeToSpawnNextDiagonal, OffsetX, OffsetZ, OffsetForDiagonalX, OffsetForDiagonalZ)
DESCRIBE_MORE(Chapter_03BomberBossEnemy, EventSalvoSound)
MASTER_CALLS(Chapter_03BomberBossEnemy, SyncBomberBossParabolRocket)
DESCRIBE(Chapter_03BomberBossParabolBullet, LobbedShot, BulletStraightPos, BulletDiagonalPos,
         RedBand, WhiteBand, DiagonalSign, Chapter_03BomberBossSprayingBullet)
DESCRIBE(Chapter_03BomberBossSprayingBullet, StraightShot)

using enum Chapter_03BomberBossAttackTypes;

void Chapter_03BomberBossEnemy::CheckContent(ContentReport& report) const {
    report.Check(RandomSpawnPositions.size() == 3 && SpawnPositons.size() == 3,
                 "RandomSpawnPositions and SpawnPositons need exactly three entries each");
}

void Chapter_03BomberBossEnemy::SetTarget(SceneObject* target) {
    GlidingEnemy::SetTarget(target);
    _dest = target->Position();
    Vector3 back = FlatDirection(_dest, object->Position());
    _destRight = Vector3{back.z, 0, -back.x} * OffsetForDiagonalX;
    _destForward = back * OffsetForDiagonalZ;
}

void Chapter_03BomberBossEnemy::StartAttack() {
    GlidingEnemy::StartAttack();
    animator->SetBool("Salvo", AttackType == DoubleAttack);
    _numOfBullets = 0;
    _timeToSpawnNext = TimeToTip;
}

void Chapter_03BomberBossEnemy::Attack() {
    _timeToSpawnNext -= FrameTime();
    AttackType == DoubleAttack ? FireSalvo() : FireAround();
}

void Chapter_03BomberBossEnemy::FireAround() {
    if (_numOfBullets == MaxNumOfRandomBullets) return StopAttack();
    if (!_target) _target = FindClosestPlayer();
    if (!_target) return;
    Vector3 place = _target->Position().Flat();
    TurnTowards(*object, FlatDirection(object->Position(), place), 100 * FrameTime());
    if (_timeToSpawnNext > 0) return;
    _timeToSpawnNext =
        _numOfBullets == 0 ? TimeForDelayAfterFirstRandomBullet : TimeToSpawnNextRandomBullet;
    place += {Chance().Range(-OffsetX, OffsetX), 0, Chance().Range(-OffsetZ, OffsetZ)};
    const SceneObject& muzzle = *RandomSpawnPositions[size_t(_numOfBullets++) % 3];
    Fire(muzzle, place, AttackType == RandomBulletsStraightAttack);
}

void Chapter_03BomberBossEnemy::FireSalvo() {
    if (_numOfBullets == 2) return StopAttack();
    if (_timeToSpawnNext > 0) return;
    _timeToSpawnNext = TimeToSpawnNextDiagonal;
    bool isStraight = _numOfBullets++ == 0;
    Fire(*SpawnPositons[0], _dest - _destRight + _destForward, isStraight);
    Fire(*SpawnPositons[1], _dest + _destRight + _destForward, isStraight);
    Fire(*SpawnPositons[2], _dest, isStraight);
}

void Chapter_03BomberBossEnemy::Fire(const SceneObject& muzzle, Vector3 place, bool isStraight) {
    Share("SyncBomberBossParabolRocket", {muzzle.Position(), Arena(1).Clamp(place), isStraight});
}

void Chapter_03BomberBossEnemy::SyncBomberBossParabolRocket(Vector3 from, Vector3 to,
                                                            bool isStraight) {
    constexpr float angle = 65;
    bool isSalvo = animator->GetBool("Salvo");  // its three rockets share one sound
    LobbedShot* shot = Lob(*this, Chapter_03BomberBossParabolBullet, from, to, angle,
                           {.flash = "MortarShoot",
                            .sound = isSalvo ? "" : "BomberBoss_One_Bullet_Shoot",
                            .threat = "RovirBossParabol",
                            .impact = to});
    if (auto* rocket = dynamic_cast<::Chapter_03BomberBossParabolBullet*>(shot))
        rocket->SetDestination(to, isStraight);
}

void Chapter_03BomberBossEnemy::EventSalvoSound() {
    Sound::Play("BomberBoss_Three_Bullet_Shoot");
}

void Chapter_03BomberBossEnemy::DoOnDeath() {
    LeaveWreck(*this, DestroyedVersion);
    GlidingEnemy::DoOnDeath();
}

// ---- His rockets ----

void Chapter_03BomberBossParabolBullet::SetDestination(Vector3 dest, bool isStraight) {
    LobbedShot::SetDestination(dest);
    _straight = isStraight;
    RedBand->SetActive(isStraight);
    WhiteBand->SetActive(!isStraight);
    if (!isStraight) Sign = DiagonalSign;
}

// A rocket that is stopped in the air doesn't split.
void Chapter_03BomberBossParabolBullet::OnTriggerEnter(Collider* other) {
    splits = false;
    LobbedShot::OnTriggerEnter(other);
    splits = true;
}

void Chapter_03BomberBossParabolBullet::Land() {
    if (splits) Split();
    LobbedShot::Land();
}

void Chapter_03BomberBossParabolBullet::Split() {
    object->SetRotation({});  // so that the muzzles are level again
    for (Projectile* piece : BurstInto(Chapter_03BomberBossSprayingBullet,
                                       _straight ? BulletStraightPos : BulletDiagonalPos, 0.2f))
        WarnBot(*piece->object, "RovirBossSpray");
}
