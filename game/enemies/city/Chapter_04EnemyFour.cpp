#include "game/enemies/city/Chapter_04EnemyFour.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/sound/Sound.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/StagePause.h"

DESCRIBE(Chapter_04EnemyFour, MatrixMovingEnemies, TimeToShootMin, TimeToShootMax, SpawnPos, Fish,
         Ch_04EnemyFourBullet, Mew, Shoot_Anim, FishActive_AnimEvent)
MASTER_CALLS(Chapter_04EnemyFour, InstantiateBullet)

void Chapter_04EnemyFour::CheckContent(ContentReport& report) const {
    report.Check(TimeToShootMin > 0 && TimeToShootMin <= TimeToShootMax,
                 "TimeToShootMin must lie between 0 and TimeToShootMax");
}

void Chapter_04EnemyFour::OnFirstFrame() {
    MatrixMovingEnemies::OnFirstFrame();
    RandomizeShotTimer();
}

void Chapter_04EnemyFour::RandomizeShotTimer() {
    _timeToShoot = Chance().Range(TimeToShootMin, TimeToShootMax);
}

void Chapter_04EnemyFour::OnFrame() {
    MatrixMovingEnemies::OnFrame();
    if (IsStagePaused()) StopMove();
    if (IsOwner() && !IsDead && !IsHeld()) Shoot();
}

void Chapter_04EnemyFour::Shoot() {
    _timeToShoot -= FrameTime();
    if (_timeToShoot <= 0) {
        RandomizeShotTimer();
        StopMove();
        _target = FindClosestPlayer();
        _rotate = true;
    }
    if (!_rotate || !_target) return;
    targetPosition = _target->Position();
    Vector3 direction = FlatDirection(object->Position(), targetPosition);
    TurnTowards(*object, direction, 300 * FrameTime());
    if (!Faces(*object, direction, 0.5f)) return;
    _rotate = false;
    StartAttack();
}

void Chapter_04EnemyFour::Mew() {
    Sound::PlayOn("CH_04RaccoonBig_Attack", object);
}

void Chapter_04EnemyFour::Shoot_Anim() {
    if (!IsOwner()) return;
    StopAttack();
    if (!_target) _target = FindClosestPlayer();  // the client that picked the target has left
    if (_target) targetPosition = _target->Position();
    Share("InstantiateBullet", {SpawnPos->Position(), targetPosition});
}

void Chapter_04EnemyFour::InstantiateBullet(Vector3 position, Vector3 destination) {
    constexpr float angle = 65;
    Fish->SetActive(false);
    Lob(*this, Ch_04EnemyFourBullet, position, destination, angle,
        {.threat = "BoohaBullet", .impact = destination});
}

void Chapter_04EnemyFour::FishActive_AnimEvent() {
    Fish->SetActive(true);
    StartMove();
}
