// Zuded: a candy machine that walks a few tiles and shoots a large ball, which bursts in flight.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/BurstingShot.h"

class Chapter_04EnemyOne : public MatrixMovingEnemies {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<class Ch_04EnemyOneBullet> Ch_04EnemyOneBullet;

    void AttackAnimation();  // called by the animation
    void InstantiateBullet(Vector3 position, Vector3 angles, Vector3 forward);
};

class Ch_04EnemyOneBullet : public BurstingShot {};
