// Tower projectiles. They hurt the enemies on the stage's roster.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// The mortar's shell: flies over everything, and hurts all enemies near the point of impact.
class TowerParabolBullet : public LobbedShot {
public:
    float RangeForDamage = 1.6f;

    void SetDestinationAndDamage(Vector3 dest, int damage);

protected:
    void OnTriggerEnter(Collider*) override {}
    void Land() override;
};

// The gun's bullet: stops at the first enemy or wall.
class TowerRegularBullet : public EnemyShot {
public:
    float Speed = 20;  // units a second

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
};
