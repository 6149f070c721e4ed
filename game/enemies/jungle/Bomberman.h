// Boomer: a balloon that flies about, turns to the closest player and lobs a bomb at their
// position.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/GlidingEnemy.h"

class Projectile;

class Bomberman : public GlidingEnemy {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Ref<SceneObject> BodyToRotate;    // leans forward in flight
    float RotateBodyXAxisAngle = 12;  // degrees
    float RotateBodyXAxisSpeed = 40;  // degrees a second
    Template<Projectile> BulletPrefab;

    void Attack() override;  // lobs one bomb
    void AttackMultiplayer(Vector3 destination, float angle, bool) override;

    void PlayLoadSound();  // called as the animation begins
    void SyncRotateBody(bool isFlying) { _rotateBody = isFlying; }

protected:
    void OnFrame() override;
    const char* MoveCall() const override { return "SyncRotateBody"; }

private:
    Routine FireLater();

    bool _rotateBody = false;
};
