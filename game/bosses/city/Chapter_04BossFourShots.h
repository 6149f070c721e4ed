// What the planes of Twin Wings shoot and drop.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class Ch_04EBossFourPlaneOneCornerBullet : public StraightShot {  // used by both planes
public:
    float MinSpeed = 5, MaxSpeed = 7;
};

// Starts out level, then curves down to where its target stood, or beside it.
class Ch_04EBossFourPlaneTwoBullet : public StraightShot {
public:
    float Smoothness = 1.5f;  // how fast it curves down: fraction of the remaining turn per second

    void SetPlayerDir(Vector3 target, float angle);  // call right after creation; angle in degrees

protected:
    void Fly() override;

private:
    Vector3 _finalDirToTargetPos;
};

// Poisons any player who touches it, in the air or as a puddle, and is not used up by that.
class Ch_04EBossFourPlaneOneDropedBullet : public EnemyShot {
public:
    Ref<SceneObject> Bomb, Puddle;
    float Gravity = 9.8f;

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void Land();

    float speed = 0;
    bool _onGround = false;
};
