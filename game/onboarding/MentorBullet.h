// What the mentor and the tutorial's partner fire. It flies along its own x axis, until it meets an
// enemy or a wall.
#pragma once

#include "game/combat/Projectile.h"

class MentorBullet : public Projectile {
public:
    float BulletSpeed = 0.3f;  // units a frame

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Vector3 _direction;
};
