#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/FireEnemy.h"

class FireEnemyMoveAction : public AgentTask {};

class FireEnemyRotateAction : public FaceTask<FireEnemy> {};

class FireEnemyAttackAction : public AttackTask<FireEnemy> {
public:
    float TimeForAttack = 2;

private:
    void OnStart() override {
        AttackTask::OnStart();
        timeLeft = TimeForAttack;
    }
    bool IsDone() override { return false; }
};

DESCRIBE(FireEnemyMoveAction, AgentTask)
DESCRIBE(FireEnemyRotateAction, TurnTask)
DESCRIBE(FireEnemyAttackAction, TreeTask, TimeForAttack)
