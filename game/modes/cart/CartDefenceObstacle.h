// A barricade: falls from the sky onto the cart's rails and stays there until it is broken. The
// rest of the enemies that were to defend it then stays away.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class CartDefenceObstacle : public NonMatrixMovingEnemies {
public:
    void DoOnDeath() override;
    void SetTarget(SceneObject*) override {}
    void Land();  // told by its clip

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    Vector3 _deathEffectOffset;
};
