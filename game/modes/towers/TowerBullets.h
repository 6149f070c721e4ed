// What towers fire. It hurts whoever is on the stage's list of enemies.
#pragma once

#include "game/enemies/core/EnemyShot.h"

// The mortar's shell: flies over everything, and hurts all who stand near its end.
class TowerParabolBullet : public LobbedShot {
public:
    float RangeForDamage = 1.6f;

    void SetDestinationAndDamage(Vector3 dest, int damage);

protected:
    void OnTriggerEnter(Collider*) override {}
    void Land() override;
};

// The gun's bullet: ends at the first enemy or wall.
class TowerRegularBullet : public EnemyShot {
public:
    float Speed = 20;  // units a second

protected:
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
};
