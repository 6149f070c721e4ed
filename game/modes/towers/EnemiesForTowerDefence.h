// An enemy that walks to the hero's base along rows and columns, and disappears once inside.
#pragma once

#include "game/enemies/core/ChasingEnemy.h"

class EnemiesForTowerDefence : public ChasingEnemy {
public:
    // Footsteps, called by animation events.
    void BeetleMoveSound();
    void YetiMoveSound();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<class TowerMain> _posToDestroyEnemy;
};
