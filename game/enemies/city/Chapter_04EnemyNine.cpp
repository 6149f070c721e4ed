#include "game/enemies/city/Chapter_04EnemyNine.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/Shooting.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(Chapter_04EnemyNine, MatrixMovingEnemies, _spawnPos, _hat, Ch_04EnemyNineBullet,
         Shoot_AnimEvent, HatOn_AnimEvent)
MASTER_CALLS(Chapter_04EnemyNine, SyncShootFrisbee)
DESCRIBE(Ch_04EnemyNineBullet, EnemyShot, _delayForStartFollowing, _timeToFollow, _smoothSpeed,
         _moveSpeed, _angleToBrake)

void Chapter_04EnemyNine::Shoot_AnimEvent() {
    if (!IsOwner()) return;
    StopAttack();
    Vector3 position = _spawnPos->Position(), angles = _spawnPos->Rotation().EulerAngles();
    SendToOthers("SyncShootFrisbee", {position, angles, _target ? _target->tag : std::string()});
    Throw(position, angles);
}

void Chapter_04EnemyNine::SyncShootFrisbee(Vector3 position, Vector3 angles,
                                           const std::string& targetsTag) {
    _target = FindPlayerByRemoteTag(targetsTag);
    Throw(position, angles);
}

void Chapter_04EnemyNine::Throw(Vector3 position, Vector3 angles) {
    _hat->SetActive(false);
    Projectile* record = Shoot(*this, Ch_04EnemyNineBullet, position, Quaternion::Euler(angles),
                               {.sound = "CH_04KugLao_Attack", .threat = "FunkLaoBullet"});
    if (record) static_cast<class Ch_04EnemyNineBullet*>(record)->SetTarget(_target);
}

void Chapter_04EnemyNine::HatOn_AnimEvent() {
    _hat->SetActive(true);
}

void Ch_04EnemyNineBullet::Fly() {
    _delayForStartFollowing -= FrameTime();
    if (_delayForStartFollowing > 0) return;
    _timeToFollow -= FrameTime();
    if (_target && _timeToFollow >= 0 && !_bigAngle)
        Follow();
    else
        _dir = object->Forward();
    object->SetPosition(object->Position() + _dir * (_moveSpeed * FrameTime()));
    if (_dir != Vector3{}) object->SetRotation(Quaternion::Look(_dir));
}

void Ch_04EnemyNineBullet::Follow() {
    Vector3 wanted = FlatDirection(object->Position(), _target->Position());
    _dir = Lerp(_dir, wanted, Clamp01(_smoothSpeed * FrameTime()));
    _bigAngle = !Faces(*object, wanted, _angleToBrake);
}
