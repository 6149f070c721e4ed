#include "game/enemies/desert/WormEnemy.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/enemies/core/Arena.h"
#include "game/enemies/core/EnemyHealthUI.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/PoseMirror.h"
#include "game/services/ParticleManager.h"
#include "game/services/ResourcesManager.h"

DESCRIBE(WormEnemy, MatrixMovingEnemies, SpawnPoint, WormEnemyBullet, NumberOfBullets, TimeToShoot,
         AngleOfParabolBullet, BeneathGround, HideSpeed, ShootBullet, HideCollider, ShowCollider,
         SyncWormMove, SyncIsHidden)

void WormEnemy::CheckContent(ContentReport& report) const {
    report.Check(AngleOfParabolBullet > 0 && AngleOfParabolBullet < 90,
                 "AngleOfParabolBullet must lie between 0 and 90");
}

void WormEnemy::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    Collider = object->Get<class Collider>();
    Claim(*object, object->Position());
}

void WormEnemy::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (IsAlive() && IsOwner() && !IsDead && !IsHeld()) Dig();
}

// ---- Under the ground and up again ----

void WormEnemy::StartHiding() {
    StopAttack();
    CountOfBullets = 0;
    isDown = true;
    timeToDig = 1.3f;
    animator->SetBool("DigIn", true);
    Share("SyncIsHidden", {true});
}

void WormEnemy::Dig() {
    timeToDig -= FrameTime();
    if (timeToDig > 0) return;
    Vector3 place = object->Position();
    Vector3 goal{place.x, isDown ? -BeneathGround : 0, place.z};
    object->SetPosition(MoveTowards(place, goal, BeneathGround * HideSpeed * FrameTime()));
    if (isDown && place == goal) HideFinished = true;
}

// Waits below as long as there is no free tile away from the players.
void WormEnemy::Move() {
    Spot spot = Spot(Arena(1)).OnFreeTile();
    for (const auto& player : ResourcesManager::Instance->AllPlayers)
        if (player) spot.AtLeast(player->object->Position(), 2);
    std::optional<Vector3> tile = spot.Find();
    if (!tile) return;
    StopMove();
    Claim(*object, *tile);
    Share("SyncWormMove", {*tile - Vector3{0, BeneathGround, 0}});
    isDown = false;
    timeToDig = 1;
    animator->SetBool("DigIn", false);
    Share("SyncIsHidden", {false});
}

void WormEnemy::SyncWormMove(Vector3 place) {
    object->Get<PoseMirror>()->JumpTo(place);
}

void WormEnemy::SyncIsHidden(bool isDiggingIn) {
    Sound::PlayOn(isDiggingIn ? "Scorpion_Down" : "Scorpion_Up", object);
    ParticleManager::ShowAt(isDiggingIn ? "DigIn" : "DigOut", object->Position().Flat());
}

void WormEnemy::SetBuried(bool isBuried) {
    if (IsDead) return;
    IsHidden = isBuried;
    Collider->SetEnabled(!isBuried);
    AtPosition = !isBuried;
    if (EnemyHealthUI* bar = HealthBar()) isBuried ? bar->Hide() : bar->Show();
}

// Poison may kill it below: what it leaves belongs on the ground.
void WormEnemy::DoOnDeath() {
    object->SetPosition(object->Position().Flat());
    MatrixMovingEnemies::DoOnDeath();
}

// ---- Its stings ----

void WormEnemy::SetTarget(SceneObject* target) {
    _target = target;
    _destinationPosition = target->Position();
}

void WormEnemy::StopAttack() {
    MatrixMovingEnemies::StopAttack();
    animator->SetBool("Shoot", false);
    _startShooting = false;
}

void WormEnemy::Attack() {
    if (CountOfBullets >= NumberOfBullets) {
        CountOfBullets = 0;
        AttackFinished = true;
        return StopAttack();
    }
    _timeToShoot -= FrameTime();
    if (_timeToShoot > 0) return;
    animator->SetBool("Shoot", true);
    if (!std::exchange(_startShooting, false)) return;
    _timeToShoot = TimeToShoot;
    ++CountOfBullets;
    _destinationPosition += Vector3{Chance().Range(-1.5f, 1.5f), 0, Chance().Range(-1.5f, 1.5f)};
    Share("SyncEnemyBullet", {_destinationPosition, AngleOfParabolBullet, false});
}

void WormEnemy::AttackMultiplayer(Vector3 destination, float angle, bool) {
    Lob(*this, WormEnemyBullet, SpawnPoint->Position(), destination, angle,
        {.sound = "Scorpion_Shoot", .threat = "Sting", .target = _target.Get()});
}
