// Breakable containers that heal.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Chest : public EnemyBehavior {  // drops one heart, a few steps away
public:
    void DestroyChest();
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override { DestroyChest(); }

private:
    float MinDistance = 1, MaxDistance = 2;  // of the heart, along both x and z
    Vector3 _heartPositionOffset;
};

class HealingCrate : public NonMatrixMovingEnemies {  // hops when it is hit
protected:
    void OnFirstFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void DamageTaken(int id);
    Ref<Animator> _anim;
};
