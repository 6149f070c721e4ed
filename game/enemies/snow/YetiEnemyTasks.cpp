#include "game/enemies/core/WalkTask.h"
#include "game/enemies/snow/YetiEnemy.h"

class YetiMoveAction : public AgentTask {};

class YetiRotateAction : public FaceTask<YetiEnemy> {};

class YetiPrepareForAttackAction : public AttackTask<YetiEnemy> {};

DESCRIBE(YetiMoveAction, AgentTask)
DESCRIBE(YetiRotateAction, TurnTask)
DESCRIBE(YetiPrepareForAttackAction, TreeTask)
