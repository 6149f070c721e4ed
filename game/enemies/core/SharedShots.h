// Bullets shared by many enemies and bosses, which just name the template and need no class of
// their own.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class EnemyBullet : public StraightShot {  // stays at the same height
protected:
    void OnFirstFrame() override;
    void Fly() override;

private:
    Vector3 _direction;
};

class SprayingBullet : public StraightShot {
public:
    Ref<SceneObject> ChildtoRotate;
    float RotateChildSpeed = 720;  // degrees a second

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
};
