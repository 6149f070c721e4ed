// Whoever wants the hero's base: goes there along rows and columns, and is gone once he is in.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class EnemiesForTowerDefence : public ChasingEnemy {
public:
    // Steps of the clips.
    void BeetleMoveSound();
    void YetiMoveSound();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<class TowerMain> _posToDestroyEnemy;
};
