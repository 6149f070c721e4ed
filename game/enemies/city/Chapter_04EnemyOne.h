// Zuded: a sweet machine that walks a few tiles and shoots a large ball, which bursts on its way.
#pragma once

#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/MatrixMovingEnemies.h"

class Spinning;

class Chapter_04EnemyOne : public MatrixMovingEnemies {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<class Ch_04EnemyOneBullet> Ch_04EnemyOneBullet;

    void AttackAnimation();  // the clip's
    void InstantiateBullet(Vector3 place, Vector3 angles, Vector3 forward);
};

class Ch_04EnemyOneBullet : public StraightShot {
public:
    Muzzles SprayedBullets;  // where its pieces begin, and which way they fly
    Template<Projectile> Ch_04EnemyOneSprayingBullet;
    float TimeLimit = 0.7f;  // seconds until it bursts
    Ref<Spinning> Ring;      // hurries before that

protected:
    void Fly() override;

private:
    void Burst();

    float _timer = 0;
    bool isHurrying = false;
};
