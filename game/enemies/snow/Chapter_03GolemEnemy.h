// Crystal: comes near and freezes by a touch. Dying, it flashes and throws shards to all sides.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Damage;

class Chapter_03GolemEnemy : public MatrixMovingEnemies {
public:
    Muzzles SpawnPositions;
    Template<class Chapter_03GolemBullet> Chapter_03GolemBullet;

    // Its clips', on each client
    void OnEventMoveSound();
    void Shatter();
};

// Freezes like the touch of whoever it has burst from.
class Chapter_03GolemBullet : public StraightShot {
public:
    void SetOwner(Ref<CharacterBehavior> owner) override;

protected:
    void OnTriggerEnter(Collider* other) override;

private:
    std::shared_ptr<class Damage> frost;
};
