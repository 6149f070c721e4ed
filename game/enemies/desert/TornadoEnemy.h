// Sandy: an hourglass that walks a few tiles, turns upside down and releases a tornado.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class TornadoEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> SpawnPosition;
    Template<Projectile> TornadoPrefab;
    Ref<SceneObject> MummyBody;             // leans forward as it walks
    float RotateMummyBodyXAxisAngle = 16;   // degrees
    float RotateMummyBodyXAxisSpeed = 120;  // degrees a second
    bool AttackFinished = false;

    void AttackMultiplayer(Vector3 position, float angle, bool) override;

    // Called by the animation.
    void TurnOver();
    void AttackAnimation();

    void SyncRotateBody(bool isWalking) { ShowMoving(isWalking); }

protected:
    void OnFrame() override;
    const char* MoveCall() const override { return "SyncRotateBody"; }
};
