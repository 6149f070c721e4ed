// Rovir: a barrel that flies about, turns to the closest player and lobs a bomb at their position.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/GlidingEnemy.h"

class Projectile;

class Chapter_03BomberEnemy : public GlidingEnemy {
public:
    Ref<SceneObject> SpawnPos;
    Template<Projectile> Chapter_03BomberParabolBullet;

    void SetTarget(SceneObject* target) override;
    void ThrowBomb();  // called by the animation

    void SyncBomberEnemyAttack(Vector3 from, Vector3 to, int damage);

protected:
    void OnFrame() override;
};
