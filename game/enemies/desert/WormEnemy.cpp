#include "game/enemies/desert/WormEnemy.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(WormEnemy, BurrowingEnemy, SpawnPoint, WormEnemyBullet, NumberOfBullets, TimeToShoot,
         AngleOfParabolBullet, ShootBullet)
MASTER_CALLS(WormEnemy, SyncIsHidden, SyncWormMove)

void WormEnemy::CheckContent(ContentReport& report) const {
    report.Check(AngleOfParabolBullet > 0 && AngleOfParabolBullet < 90,
                 "AngleOfParabolBullet must lie between 0 and 90");
}

void WormEnemy::OnFirstFrame() {
    BurrowingEnemy::OnFirstFrame();
    Claim(*object, object->Position());
}

// ---- Digging in and surfacing ----

// Stays underground until there is a free tile that isn't close to a player.
void WormEnemy::Move() {
    Spot spot = Spot(Arena(1)).OnFreeTile();
    for (const auto& player : ResourcesManager::Instance->AllPlayers)
        if (player) spot.AtLeast(player->object->Position(), 2);
    std::optional<Vector3> tile = spot.Find();
    if (!tile) return;
    StopMove();
    Claim(*object, *tile);
    Share("SyncWormMove", {*tile - Vector3{0, BeneathGround, 0}});
    StopHiding();
}

void WormEnemy::SyncWormMove(Vector3 position) {
    JumpTo(position);
}

void WormEnemy::ShareDigging(bool isDiggingIn) {
    Share("SyncIsHidden", {isDiggingIn});
}

void WormEnemy::SyncIsHidden(bool isDiggingIn) {
    Sound::PlayOn(isDiggingIn ? "Scorpion_Down" : "Scorpion_Up", object);
    ParticleManager::ShowAt(isDiggingIn ? "DigIn" : "DigOut", object->Position().Flat());
}

// ---- Stings ----

void WormEnemy::SetTarget(SceneObject* target) {
    _target = target;
    _destinationPosition = target->Position();
}

void WormEnemy::StopAttack() {
    BurrowingEnemy::StopAttack();
    CountOfBullets = 0;
    animator->SetBool("Shoot", false);
    _startShooting = false;
}

void WormEnemy::Attack() {
    if (CountOfBullets >= NumberOfBullets) {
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
