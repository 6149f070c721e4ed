#include "game/enemies/city/Chapter_04EnemyNine.h"
#include "game/enemies/core/WalkTask.h"

class Ch_04EnemyNineMoveAction : public StepTask {};

class Ch_04EnemyNineRotateAction : public FaceTask<Chapter_04EnemyNine> {
    SceneObject* ChooseTarget() override { return enemy->FindClosestVisiblePlayer(); }
};

class Ch_04EnemyNineAttackAction : public AttackTask<Chapter_04EnemyNine> {};

DESCRIBE(Ch_04EnemyNineMoveAction, StepTask)
DESCRIBE(Ch_04EnemyNineRotateAction, TurnTask)
DESCRIBE(Ch_04EnemyNineAttackAction, TreeTask)
