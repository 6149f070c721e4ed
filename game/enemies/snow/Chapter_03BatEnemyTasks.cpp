#include "engine/Random.h"
#include "game/enemies/snow/Chapter_03BatEnemy.h"

class Chapter_03BatChooseDirectionAction : public EnemyTask<DiagonalBat> {
    void OnStart() override { enemy->SetDirection(Chance().Range(0, 4)); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

class Chapter_03BatMoveAction : public DiagonalTask {};

DESCRIBE(Chapter_03BatChooseDirectionAction, TreeTask)
DESCRIBE(Chapter_03BatMoveAction, DiagonalTask)
