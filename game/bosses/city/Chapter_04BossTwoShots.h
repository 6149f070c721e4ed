// What Churner pours out, spits and throws.
#pragma once

#include "game/enemies/core/BurstingShot.h"
#include "game/stage/sound/SoundLoop.h"

class Ch_04BossTwoSprayedBullet : public BurstingShot {};

// Bursts just before a wall and sends its pieces towards a player.
class Ch_04BossTwoWallBullet : public BurstingShot {
public:
    float RayDist = 0.7f;      // distance from the wall at which it bursts
    Ref<SceneObject> _target;  // if null, the pieces fly straight on

protected:
    float TimeLeft() override;
    void Burst() override;
};

// Lies still for a moment after landing, then rolls away.
class Ch_04BossTwoDropedBullet : public LobbedShot {
public:
    float Speed = 5;             // when it rolls
    float RotateSpeed = 700;     // degrees a second
    float DelayForMove = 2.2f;   // seconds from the throw until it rolls
    Template<DangerSign> Track;  // shows the path it will take
    Vector3 _dir{0, 0, 1};

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override { Projectile::OnTriggerEnter(other); }
    void Fly() override;
    void Land() override;

private:
    void Roll();

    bool isOnGround = false;
    SoundLoop rollingSound;
};
