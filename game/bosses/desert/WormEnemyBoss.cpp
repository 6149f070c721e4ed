#include "game/bosses/desert/WormEnemyBoss.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(WormEnemyBoss, BurrowingEnemy, WormEnemyBossBullet, WormEnemyFireBullet, ThreeBulletsSpawn,
         FourBulletsSpawn, SpawnPoint, NumberOfRandomBullets, AngleOfParabolBullet, AttackAnimation)
MASTER_CALLS(WormEnemyBoss, SyncAnimAttack, SyncAtackType, SyncIsHiddenForBossWorm,
             SyncWormBossMove)
DESCRIBE(WormEnemyBossBullet, WormEnemyBullet, DecresseYPositionSpeedMin, DecresseYPositionSpeedMax,
         RotateSpeed, RotateBody, PoisonObject)

using enum WormBossAttackTypes;

void WormEnemyBoss::CheckContent(ContentReport& report) const {
    report.Check(AngleOfParabolBullet > 0 && AngleOfParabolBullet < 90,
                 "AngleOfParabolBullet must lie between 0 and 90");
}

void WormEnemyBoss::OnFirstFrame() {
    BurrowingEnemy::OnFirstFrame();
    RandomizeShotCount();
}

void WormEnemyBoss::RandomizeShotCount() {
    NumOfNoneHideActions = 0;
    RandomNumOfNoneHideActions = Chance().Range(2, 6);
}

// ---- Turning ----

void WormEnemyBoss::OnFrame() {
    BurrowingEnemy::OnFrame();
    if (_isRotating && _target && !IsDead && !IsHeld())
        TurnTowards(*object, FlatDirection(object->Position(), _target->Position()),
                    _rotationSpeed * FrameTime());
}

void WormEnemyBoss::KeepFacing(SceneObject& target, float degreesPerSecond) {
    _target = &target;
    _rotationSpeed = degreesPerSecond;
    _isRotating = true;
}

void WormEnemyBoss::StopRotatingTowardsTarget() {
    _isRotating = false;
    if (_target) _destination = _target->Position();
}

// ---- Shots ----

void WormEnemyBoss::StartAttack() {
    BurrowingEnemy::StartAttack();
    Share("SyncAnimAttack", {int(AttackType)});
}

void WormEnemyBoss::SyncAnimAttack(int kind) {
    animator->SetInteger("Kind", kind);
    animator->SetTrigger("Shoot");
}

void WormEnemyBoss::AttackAnimation() {
    if (!StartAttacking) return;  // begun by another client, which may have left
    StopAttack();
    ++NumOfNoneHideActions;
    Values rotations, positions;
    if (AttackType == RandomBulletsAttack) AimFan(rotations, positions);
    if (AttackType == ThreeBulletsAttack || AttackType == FourBulletsAttack)
        for (const auto& muzzle :
             AttackType == ThreeBulletsAttack ? ThreeBulletsSpawn : FourBulletsSpawn) {
            rotations.push_back(muzzle->Rotation());
            positions.push_back(muzzle->Position());
        }
    Vector3 destination = _destination;
    constexpr float minDistance = 3;  // otherwise the fire lands before its marker is seen
    if (AttackType == ParobalAttack && Distance(object->Position(), destination) < minDistance)
        destination = object->Position() + object->Forward() * minDistance;
    Share("SyncAtackType",
          {int(AttackType), destination, AngleOfParabolBullet, rotations, positions});
}

// A third of the shots go to each side, the rest straight ahead.
void WormEnemyBoss::AimFan(Values& rotations, Values& positions) const {
    int third = NumberOfRandomBullets / 3;
    for (int i = 0; i < NumberOfRandomBullets; ++i) {
        float angle = i < third       ? Chance().Range(10.0f, 60.0f)
                      : i < 2 * third ? Chance().Range(-5.0f, 5.0f)
                                      : Chance().Range(-60.0f, -10.0f);
        Vector3 muzzle = SpawnPoint->LocalPosition();
        muzzle.z = Chance().Range(0.35f, 1.2f);
        rotations.push_back(SpawnPoint->Rotation() * Quaternion::Euler(0, angle, 0));
        positions.push_back(object->ToWorld(muzzle));
    }
}

void WormEnemyBoss::SyncAtackType(int kind, Vector3 destination, float angle,
                                  const Values& rotations, const Values& positions) {
    Sound::Play("Scorpion_Boss_Shoot");
    if (kind == int(ParobalAttack)) {
        Lob(*this, WormEnemyFireBullet, SpawnPoint->Position() + Vector3{0, 0.5f, 0}, destination,
            angle, {.threat = "RezidParabol", .impact = destination});
        return;
    }
    constexpr float descentLength = 3.5f;
    float distance = Distance(object->Position(), destination) - descentLength;
    for (size_t i = 0; i < std::min(rotations.size(), positions.size()); ++i) {
        auto* rotation = rotations[i].As<Quaternion>();
        auto* position = positions[i].As<Vector3>();
        if (!rotation || !position) continue;
        auto* bullet = static_cast<::WormEnemyBossBullet*>(
            Shoot(*this, WormEnemyBossBullet, *position, *rotation, {.threat = "RezidBullet"}));
        if (bullet) bullet->SetDistanceAndposition(distance, object->Position());
    }
}

// ---- Under the ground and up again ----

void WormEnemyBoss::StartHiding() {
    if (IsDigging()) return;
    BurrowingEnemy::StartHiding();
    AttackType = WormBossAttackTypes(Chance().Range(0, 4));
    animator->SetInteger("Kind", int(AttackType));
    StartAttacking = true;  // the digging clip fires a shot as well
}

void WormEnemyBoss::Move() {
    constexpr float fromPlayers = 7;  // in a straight line, measured from below the ground
    StopMove();
    RandomizeShotCount();
    Vector3 depth{0, BeneathGround, 0};
    Spot spot = Spot(Arena(3, 3, 2, 3)).OnFreeGround();
    for (const auto& player : ResourcesManager::Instance->AllPlayers)
        if (player) spot.AtLeast(player->object->Position() + depth, fromPlayers);
    Share("SyncWormBossMove", {spot.Choose() - depth});
    if (SceneObject* target = FindClosestPlayer())
        TurnTowards(*object, (target->Position() - object->Position()).Flat(), 180);
    StopHiding();
}

void WormEnemyBoss::SyncWormBossMove(Vector3 position) {
    JumpTo(position);
    Sound::Play("WormBoss_Showing");
}

void WormEnemyBoss::ShareDigging(bool isDiggingIn) {
    Share("SyncIsHiddenForBossWorm", {isDiggingIn});
}

void WormEnemyBoss::SyncIsHiddenForBossWorm(bool isDiggingIn) {
    Sound::Play(isDiggingIn ? "Scorpion_Boss_Hiding" : "Scorpion_Boss_Showing");
    SceneObject* earth =
        ParticleManager::ShowAt(isDiggingIn ? "DigIn" : "DigOut", object->Position().Flat());
    if (earth) earth->SetLocalScale(Vector3::One() * 1.5f);
}

// ---- Poison ----

void WormEnemyBossBullet::OnFirstFrame() {
    WormEnemyBullet::OnFirstFrame();
    DecresseYPositionSpeed = Chance().Range(DecresseYPositionSpeedMin, DecresseYPositionSpeedMax);
}

void WormEnemyBossBullet::Fly() {
    if (IsComingDown())
        RotateBody->SetLocalRotation(RotateBody->LocalRotation() *
                                     Quaternion::Euler(RotateSpeed * FrameTime(), 0, 0));
    WormEnemyBullet::Fly();
}

void WormEnemyBossBullet::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player) {
        if (IsWallOrDoor(*other)) Land();
        return;
    }
    // A player controlled by another client is poisoned on that client.
    bool isPuppet = OwningHuman(*other) && !IsHero(*other);
    std::shared_ptr<class Damage> hit = std::make_shared<RangedDamage>(Damage, Owner);
    if (!isPuppet)
        hit = std::make_shared<RangedPoisonDamage>(Damage, Parameters::DamagePerTickPoisonEnemy,
                                                   Parameters::IntervalPoison,
                                                   Parameters::DurationPoison);
    player->OnTakeDamage(hit, Owner, true);
    object->Destroy();
}

void WormEnemyBossBullet::Land() {
    Create(PoisonObject, object->Position().Flat());
    WormEnemyBullet::Land();
}
