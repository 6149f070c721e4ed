// FunkLao: a radio that walks to its own beat and throws the record off its head, which homes in on
// a player for a while.
#pragma once

#include "engine/SceneObject.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Chapter_04EnemyNine : public MatrixMovingEnemies {
public:
    Ref<SceneObject> _spawnPos, _hat;
    Template<class Ch_04EnemyNineBullet> Ch_04EnemyNineBullet;

    void SetTarget(SceneObject* target) { _target = target; }

    // Called by the animation.
    void Shoot_AnimEvent();
    void HatOn_AnimEvent();

    void SyncShootFrisbee(Vector3 position, Vector3 angles, const std::string& targetsTag);

private:
    void Throw(Vector3 position, Vector3 angles);

    Ref<SceneObject> _target;
};

// Hangs in the air for a moment, then accelerates towards its target. Once the target is gone or
// too far off to the side, or the time is up, it flies straight on.
class Ch_04EnemyNineBullet : public EnemyShot {
public:
    void SetTarget(Ref<SceneObject> target) { _target = target; }

protected:
    void Fly() override;

private:
    void Follow();

    float _delayForStartFollowing = 0.3f, _timeToFollow = 2;  // seconds
    float _smoothSpeed = 2;                                   // how fast it accelerates and turns
    float _moveSpeed = 6;
    float _angleToBrake = 60;

    Ref<SceneObject> _target;
    Vector3 _dir;  // shorter than 1 until it is up to speed
    bool _bigAngle = false;
};
