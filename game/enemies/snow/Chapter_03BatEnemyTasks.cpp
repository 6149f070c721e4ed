#include "engine/Random.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/snow/Chapter_03BatEnemy.h"

class Chapter_03BatChooseDirectionAction : public EnemyTask<DiagonalBat> {
    void OnStart() override { enemy->SetDirection(Chance().Range(0, 4)); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

// Never ends, and keeps its direction when the tree is cut off.
class Chapter_03BatMoveAction : public EnemyTask<DiagonalBat> {
    void OnStart() override { enemy->StartMove(); }
    TaskStatus OnTick() override { return TaskStatus::Running; }
    bool Holds() const override { return true; }
};

DESCRIBE(Chapter_03BatChooseDirectionAction, TreeTask)
DESCRIBE(Chapter_03BatMoveAction, TreeTask)
