// What the planes of Twin Wings shoot and drop.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class Ch_04EBossFourPlaneOneCornerBullet : public StraightShot {  // of both planes
public:
    float MinSpeed = 5, MaxSpeed = 7;
};

// Leaves level and comes down where its target stood, or beside it.
class Ch_04EBossFourPlaneTwoBullet : public StraightShot {
public:
    float Smoothness = 1.5f;  // how soon it bends down: part of the missing turn, a second

    void SetPlayerDir(Vector3 target, float angle);  // right after the creation; degrees beside it

protected:
    void Fly() override;

private:
    Vector3 _finalDirToTargetPos;
};

// Poisons whoever touches it, in the air and as a puddle, and is not used up by that.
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
