#include "game/enemies/core/WalkTask.h"
#include "game/enemies/snow/YetiEnemy.h"

class YetiMoveAction : public AgentTask {
    void OnEnd() override { enemy->SetDestination(object->Position()); }  // stands to sneeze
};

class YetiRotateAction : public FaceTask<YetiEnemy> {};

class YetiPrepareForAttackAction : public AttackTask<YetiEnemy> {};

DESCRIBE(YetiMoveAction, AgentTask)
DESCRIBE(YetiRotateAction, TurnTask)
DESCRIBE(YetiPrepareForAttackAction, TreeTask)
