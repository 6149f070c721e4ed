// A barricade: falls from the sky onto the cart's rails and stays there until it is broken. The
// remaining enemies that were to defend it then stay away.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class CartDefenceObstacle : public NonMatrixMovingEnemies {
public:
    void DoOnDeath() override;
    void SetTarget(SceneObject*) override {}
    void Land();  // called by the animation

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Vector3 _deathEffectOffset;
};
