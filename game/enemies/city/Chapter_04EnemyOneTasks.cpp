#include "game/enemies/city/Chapter_04EnemyOne.h"
#include "game/enemies/core/WalkTask.h"

class Chapter_04EnemyOneMoveAction : public StepTask {};

class Chapter_04EnemyOneRotateAction : public TurnTask {};

class Ch_04EnemyOneAttackAction : public AttackTask<Chapter_04EnemyOne> {};

DESCRIBE(Chapter_04EnemyOneMoveAction, StepTask)
DESCRIBE(Chapter_04EnemyOneRotateAction, TurnTask)
DESCRIBE(Ch_04EnemyOneAttackAction, TreeTask)
