#include "game/enemies/core/WalkTask.h"
#include "game/enemies/desert/CactusEnemy.h"

class CactusEnemyMoveAction : public StepTask {
public:
    float DistanceFromTarget = 0.1f;

private:
    float Tolerance() const override { return DistanceFromTarget; }
};

class CactusEnemyRotateAction : public FaceTask<CactusEnemy> {
    SceneObject* ChooseTarget() override { return enemy->FindClosestVisiblePlayer(); }
};

class CactusEnemyDrawLineAction : public EnemyTask<CactusEnemy> {
    void OnStart() override { enemy->Conjure(); }
    TaskStatus OnTick() override {
        return enemy->EndOfLine && enemy->AttackFinish ? TaskStatus::Success : TaskStatus::Running;
    }
    bool MustResume() const override { return true; }
    void OnPause() override { enemy->StopDrawingLine(); }
    void OnResume() override { enemy->StartDrawingLine(); }
    void OnEnd() override { enemy->StopDrawingLine(); }
};

DESCRIBE(CactusEnemyMoveAction, StepTask, DistanceFromTarget)
DESCRIBE(CactusEnemyRotateAction, TurnTask)
DESCRIBE(CactusEnemyDrawLineAction, TreeTask)
