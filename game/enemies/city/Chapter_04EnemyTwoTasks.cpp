#include "game/enemies/city/Chapter_04EnemyTwo.h"
#include "game/enemies/core/WalkTask.h"

class Ch_04EnemyTwoMoveAction : public StepTask {};

class Ch_04EnemyTwoRotateAction : public TurnTask {
    SceneObject* ChooseTarget() override { return enemy->FindClosestVisiblePlayer(); }
};

class Ch_04EnemyTwoAttackAction : public AttackTask<Chapter_04EnemyTwo> {};

DESCRIBE(Ch_04EnemyTwoMoveAction, StepTask)
DESCRIBE(Ch_04EnemyTwoRotateAction, TurnTask)
DESCRIBE(Ch_04EnemyTwoAttackAction, TreeTask)
