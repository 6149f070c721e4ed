#include "game/enemies/snow/RockTrollEnemy.h"

#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(RockTrollEnemy, NonMatrixMovingEnemies, BulletSpawnPosition, RockTrollBullet, ShootAnim)
MASTER_CALLS(RockTrollEnemy, SyncTrollTarget)
DESCRIBE(RockTrollLegs, Component)

void RockTrollEnemy::OnFirstFrame() {
    Turret::OnFirstFrame();
    Claim(*object, object->Position());
}

void RockTrollEnemy::SetTarget(SceneObject* target) {
    _target = target;
    _targetDirection = FlatDirection(object->Position(), target->Position());
    _numOfBullets = 0;
    SendToOthers("SyncTrollTarget", {GetViewId(target)});
}

void RockTrollEnemy::SyncTrollTarget(int view) {
    if (SceneObject* target = FindPlayerByViewId(view)) _target = target;
    _numOfBullets = 0;
}

void RockTrollEnemy::Attack() {
    if (_numOfBullets == _maxNumOfBullets) return StopAttack();
    if (_target) TurnTowards(*object, FlatDirection(object->Position(), _target->Position()), 360);
}

void RockTrollEnemy::ShootAnim() {
    if (!_target) _target = FindClosestPlayer();
    if (IsDead || !_target || _numOfBullets == _maxNumOfBullets) return;
    ++_numOfBullets;
    constexpr float angle = 72;  // steep, or the rock would seem to hang in front of his face
    Vector3 destination = _target->Position();
    Lob(*this, RockTrollBullet, BulletSpawnPosition->Position(), destination, angle,
        {.sound = "RockTroll_Shoot",
         .threat = "RockTroll",
         .target = _target.Get(),
         .impact = destination});
}

void RockTrollLegs::OnFrame() {
    object->SetRotation(Quaternion::Look(-Vector3::Forward()));
}
