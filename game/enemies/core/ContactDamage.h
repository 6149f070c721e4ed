// What a touch of an enemy costs: once on the way in, and again and again while the hero stays.
#pragma once

#include "game/enemies/core/EnemyBehavior.h"

class PlayerBehavior;

class ContactDamage {
public:
    void Begin(EnemyBehavior& enemy, float interval);  // in the enemy's first frame
    void Enter(const Collider& other);
    void Stay(const Collider& other);
    void Leave(const Collider& other);

private:
    bool IsAlive() const;
    void Hit(PlayerBehavior* player);

    EnemyBehavior* enemy = nullptr;
    int damage = 0;
    float interval = 1, left = 1;
};
