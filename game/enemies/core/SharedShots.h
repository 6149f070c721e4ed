// Bullets that many enemies and bosses shoot: they name the template and need no class of their
// own.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class EnemyBullet : public StraightShot {  // stays at its height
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

// A beam that grows while it flies, also in pauses.
class StretchingBullet : public Component {
public:
    float MovementSpeed = 4;
    float StretchingSpeed = 0.1f;  // a frame
    float StretchScale = 4;

protected:
    void OnFrame() override;
};

// For show: these two hurt nobody.
class HelicopterBullet : public Component {
public:
    float Speeed = 10;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
};

class EnemyBulletTwo : public Component {  // flies to its left
public:
    float Speed = 10;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Vector3 _direction;
};
