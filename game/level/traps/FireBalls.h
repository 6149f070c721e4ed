// Balls of fire that roll through a room on a way of their own.
#pragma once

#include "game/level/traps/Launcher.h"
#include "game/stage/TakesTiles.h"

class Animator;

class FireBallObstacle : public Launcher, public TakesTiles {
public:
    void TakeTiles(const std::vector<Vector3>& middles) override;  // where its balls roll
    void RollAhead();                                              // across the room

protected:
    void OnFrame() override;
    void Place(DangerSign& ring, const SceneObject& mouth) const override;

private:
    Template<class FireBall> _fireBallPrefab;
    Template<> groove;              // one unit of their way
    float _fireBallSpeed = 3.2f;    // units a second
    float _fireBallFiringTime = 4;  // seconds from one volley to the next
    Ref<SceneObject> _hole;         // in which they end
    Ref<SceneObject> body;          // turns toward their way
    int _pathIndex = 0;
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
