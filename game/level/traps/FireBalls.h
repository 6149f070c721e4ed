// Balls of fire that roll through a room along their own path.
#pragma once

#include "game/level/traps/Launcher.h"
#include "game/stage/TileReceiver.h"

class Animator;

class FireBallObstacle : public Launcher, public TileReceiver {
public:
    void ReceiveTiles(const std::vector<Vector3>& middles) override;  // where its balls roll
    void RollAhead();                                                 // across the room

protected:
    void OnFrame() override;
    void ShapeMarker(DangerSign& ring, const SceneObject& muzzle) const override;

private:
    Template<class FireBall> _fireBallPrefab;
    Template<> groove;              // one unit of their track
    float _fireBallSpeed = 3.2f;    // units per second
    float _fireBallFiringTime = 4;  // seconds from one volley to the next
    Ref<SceneObject> _hole;         // where they disappear
    Ref<SceneObject> body;          // faces along the path
    int _pathIndex = 0;
};

// Rolls along one of the level's paths. Walls don't stop it.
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
    void ReachPoint();

    Ref<SceneObject> _ball;
    float _ballRotationSpeed = 120;  // degrees per unit
    std::vector<Vector3> _positionsToFollow;
    size_t _currentIndex = 0;
    bool _canMove = false;  // once the path is known
    Ref<Animator> _anim;
};
