// A burning ball: shards gather into it above the thrower's head, and a moment later it flies.
#pragma once

#include "game/enemies/core/ParabolFireBullet.h"
#include "game/enemies/core/Spinning.h"

class EnemyBehavior;

// The part of the shot that spins, and shatters on the ground.
class MagmaBall : public Spinning {
public:
    Template<> ShatteredBallPrefab;
    float rotationSpeed = 300;  // degrees a second

    void Enable() { _enabled = true; }
    void ShatterBall();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool _enabled = false;
};

class MagmaBallProjectile : public ParabolFireBullet {
protected:
    void ExplosionEffect() override;
};

class MagmaBallCreation : public Component {
public:
    std::vector<Ref<SceneObject>> Shards;
    Ref<SceneObject> creationSphere;  // glows until the ball is complete
    Template<MagmaBallProjectile> _projectilePrefab;
    float beginRadius = 1;       // how far away the shards start
    float gatheringTime = 0.5f;  // seconds
    float offsetImpulse = 0.2f;  // seconds that the ball hangs in the air

    // Called by the thrower, right after creation.
    void SetProjectileData(Ref<EnemyBehavior> owner, Vector3 destination, float angle,
                           SceneObject* target);
    void SetGroundFire(FireStats fire) { groundFire = fire; }

    // Called by the animation, in this order: remembers where the shards belong in the ball, lets
    // them fly in from `beginRadius` away, puts them in place, and replaces them with the ball that
    // is thrown.
    void SaveStartPosition();
    void SetBeginPosition();
    void SetStartPosition();
    void ReplaceWithRealMagmaBall();

protected:
    void OnFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    bool IsHeld() const;
    Routine Launch();

    std::vector<Vector3> _StartPositions, beginPositions;
    float gathered = 1;  // progress of the shards, 0 to 1
    Ref<EnemyBehavior> _characterBehavior;
    Vector3 _destination;
    float _angle = 45;
    Ref<SceneObject> _target;
    FireStats groundFire{};
    Ref<MagmaBallProjectile> ball;
};
