// What breaks open and heals.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Chest : public EnemyBehavior {  // leaves one heart, some steps away
public:
    void DestroyChest();
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override { DestroyChest(); }

private:
    float MinDistance = 1, MaxDistance = 2;  // along x and along z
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
