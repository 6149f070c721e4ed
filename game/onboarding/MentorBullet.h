// The bullet fired by the mentor and by the tutorial's partner. It flies along its own x axis until
// it hits an enemy or a wall.
#pragma once

#include "game/combat/Projectile.h"

class MentorBullet : public Projectile {
public:
    float BulletSpeed = 0.3f;  // units per frame

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Vector3 _direction;
};
