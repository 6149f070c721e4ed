#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/Steering.h"
#include "game/enemies/jungle/Mortar.h"

class MortarRotateAction : public EnemyTask<Mortar> {
public:
    float RotationSpeed = 180;

private:
    void OnStart() override {
        target = enemy->FindClosestPlayer();
        if (!target) return;
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetTarget(target.Get());
        enemy->StartMove();
    }
    TaskStatus OnTick() override {
        if (!target) return TaskStatus::Failure;
        return Faces(*enemy->Base, enemy->GetTargetDirection()) ? TaskStatus::Success
                                                                : TaskStatus::Running;
    }
    void OnPause() override { enemy->StopMove(); }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }

    Ref<SceneObject> target;
};

class MortarRotateBarellAction : public EnemyTask<Mortar> {
public:
    float RotationSpeed = 5;

private:
    void OnStart() override {
        enemy->SetBarellRotationSpeed(RotationSpeed);
        enemy->CalculateAngle();
        enemy->StartRotateBarell();
    }
    TaskStatus OnTick() override {
        return enemy->FinishRotation ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopRotateBarell(); }
};

class MortarAttackAction : public EnemyTask<Mortar> {
    void OnStart() override {
        enemy->FinishRotation = false;
        enemy->StartAttack();
    }
    TaskStatus OnTick() override { return TaskStatus::Success; }
    void OnPause() override { enemy->StopAttack(); }
    void OnResume() override { enemy->StartAttack(); }
};

DESCRIBE(MortarRotateAction, TreeTask, RotationSpeed)
DESCRIBE(MortarRotateBarellAction, TreeTask, RotationSpeed)
DESCRIBE(MortarAttackAction, TreeTask)
