// Crystal: approaches and freezes players on contact. As it dies, it flashes and throws shards in
// all directions.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Damage;

class Chapter_03GolemEnemy : public MatrixMovingEnemies {
public:
    Muzzles SpawnPositions;
    Template<class Chapter_03GolemBullet> Chapter_03GolemBullet;

    // Called by the animations, on each client.
    void OnEventMoveSound();
    void Shatter();
};

// Freezes players just like touching the enemy that it came from.
class Chapter_03GolemBullet : public StraightShot {
public:
    void SetOwner(Ref<CharacterBehavior> owner) override;

protected:
    void OnTriggerEnter(Collider* other) override;

private:
    std::shared_ptr<class Damage> frost;
};
