// P-52: a moth that crosses the arena diagonally and drops poison where the ground is free.
#pragma once

#include "game/enemies/core/DiagonalFlyer.h"
#include "game/enemies/core/EnemyShot.h"

// Falls straight down and leaves a puddle; does no damage until then.
class Ch_04EnemySevenBullet : public EnemyShot {
public:
    float Gravity = 7;
    Template<class DangerSign> Sign;  // shown on the ground while it falls
    Template<> Puddle;

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider*) override {}
    void Fly() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Land();

    float speed = 0;  // downwards
};

class Chapter_04EnemySeven : public DiagonalFlyer {
public:
    float TimerMin = 1.5f, TimerMax = 2.6f;  // seconds between drops
    float TimeIfCantDropBombOnPos = 0.2f;    // seconds until it tries again
    float OffsetX = 1, OffsetZ = 1;          // this close to the walls it drops nothing
    Ref<SceneObject> SpawnPos;
    Template<Projectile> Ch_04EnemySevenBullet;

    void Move() override;
    void PoopAnimationAttack();  // called by the animation

    void InstantiatePoop(Vector3 spawnPos);

protected:
    void OnFirstFrame() override;

private:
    bool MayDrop() const;

    float _timer = 0;  // seconds until the next drop
};
