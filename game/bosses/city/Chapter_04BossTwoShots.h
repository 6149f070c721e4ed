// What Churner pours out, spits and throws.
#pragma once

#include "game/enemies/core/BurstingShot.h"
#include "game/stage/sound/SoundLoop.h"

class Ch_04BossTwoSprayedBullet : public BurstingShot {};

// Bursts just before a wall, towards somebody.
class Ch_04BossTwoWallBullet : public BurstingShot {
public:
    float RayDist = 0.7f;      // from the wall
    Ref<SceneObject> _target;  // none: its pieces fly on

protected:
    float TimeLeft() override;
    void Burst() override;
};

// Lies where it has come down for a moment, and rolls away.
class Ch_04BossTwoDropedBullet : public LobbedShot {
public:
    float Speed = 5;             // when it rolls
    float RotateSpeed = 700;     // degrees a second
    float DelayForMove = 2.2f;   // seconds from the throw until it rolls
    Template<DangerSign> Track;  // shows the way that it will take
    Vector3 _dir{0, 0, 1};

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override { Projectile::OnTriggerEnter(other); }
    void Fly() override;
    void Land() override;

private:
    void Roll();

    bool isDown = false;
    SoundLoop rolling;
};
