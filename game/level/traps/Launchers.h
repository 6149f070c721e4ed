// Blocks in a room that shoot on a beat, out of up to four sides.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/PatientShot.h"
#include "game/level/TakesTiles.h"

class Animator;

class Launcher : public Component {
protected:
    void OnFirstFrame() override;
    // At the sides that shoot; they look outward.
    Muzzles Mouths() const;

private:
    Ref<SceneObject> _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
        _backSpownPosition;
    bool _leftShoot = false, _rightShoot = false, _frontShoot = false, _backShoot = false;
};

class ArrowsObstacle : public Launcher {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Warn();
    void Shoot();

    Template<class Arrow> _arrowPrefab;
    Template<> sign;                // lies in the way of an arrow before it comes
    float _arrowSpeed = 6;          // units a second
    float _arrowFiringTime = 2.2f;  // seconds from one volley to the next
    float _startingTime = 0;        // before the first one is counted down to
    float left = 0;
    std::vector<Ref<SceneObject>> signs;
};

class Arrow : public PatientShot {
public:
    Ref<SceneObject> OwnerGO;  // whose block it leaves unharmed

protected:
    void OnTriggerEnter(Collider* other) override;
    void Hit(PlayerBehavior& player) override;
    void End() override;
};

class FireBallObstacle : public Launcher, public TakesTiles {
public:
    void TakeTiles(const std::vector<Vector3>& middles) override;  // where its balls roll
    void RollAhead();                                              // across the room

protected:
    void OnFrame() override;

private:
    Template<class FireBall> _fireBallPrefab;
    Template<> groove;              // one unit of their way
    float _fireBallSpeed = 3.2f;    // units a second
    float _fireBallFiringTime = 4;  // seconds from one volley to the next; the first comes at once
    Ref<SceneObject> _hole;         // in which they end
    Ref<SceneObject> body;          // turns toward their way
    int _pathIndex = 0;
    float left = 0;
};

// Rolls along one of the level's paths. Walls do not stop it.
class FireBall : public Projectile {
public:
    float Speed = 3;
    int PathIndexToFollow = 0;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Routine InitializePositionsToFollow();
    Routine Puff();
    void Roll();
    void Reach();

    Ref<SceneObject> _ball;
    float _ballRotationSpeed = 120;  // degrees for each unit
    std::vector<Vector3> _positionsToFollow;
    size_t _currentIndex = 0;
    bool _canMove = false;  // the path is known
    Ref<Animator> _anim;
};
