#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/jungle/Skull.h"

class SkullFindTargetAction : public EnemyTask<Skull> {
    void OnStart() override {
        target = enemy->FindClosestVisiblePlayer();
        enemy->SetTarget(target.Get());
    }
    TaskStatus OnTick() override { return target ? TaskStatus::Success : TaskStatus::Failure; }

    Ref<SceneObject> target;
};

// Sets it going; it drives on by itself.
class SkullMoveAction : public EnemyTask<Skull> {
public:
    float DistanceFromTarget = 0.3f;  // where it stops
    float RotationSpeed = 360;

private:
    void OnStart() override {
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        SceneObject* target = enemy->GetClossestPlayer();
        if (!target) return TaskStatus::Failure;
        if (IsAt(*object, target->Position(), DistanceFromTarget)) enemy->StopMove();
        return TaskStatus::Success;
    }
};

DESCRIBE(SkullFindTargetAction, TreeTask)
DESCRIBE(SkullMoveAction, TreeTask, DistanceFromTarget, RotationSpeed)
