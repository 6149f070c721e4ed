#include "game/enemies/jungle/Mortar.h"

class MortarRotateAction : public AimTask {};

class MortarRotateBarellAction : public EnemyTask<Mortar> {
public:
    float RotationSpeed = 5;

private:
    void OnStart() override {
        enemy->FinishRotation = false;
        enemy->SetBarellRotationSpeed(RotationSpeed);
        enemy->CalculateAngle();
        enemy->StartRotateBarell();
    }
    TaskStatus OnTick() override {
        return enemy->FinishRotation ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopRotateBarell(); }
};

class MortarAttackAction : public AttackTask<Mortar> {};

DESCRIBE(MortarRotateAction, AimTask)
DESCRIBE(MortarRotateBarellAction, TreeTask, RotationSpeed)
DESCRIBE(MortarAttackAction, TreeTask)
