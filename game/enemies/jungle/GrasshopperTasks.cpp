#include "game/enemies/core/WalkTask.h"
#include "game/enemies/jungle/Grasshopper.h"

class GrasshopperJumpAnimAction : public EnemyTask<Grasshopper> {
    void OnStart() override { enemy->StartJumpAnim(); }
    TaskStatus OnTick() override {
        return enemy->FinishedAnimation ? TaskStatus::Success : TaskStatus::Running;
    }
};

class GrasshopperMoveAction : public EnemyTask<Grasshopper> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::AllDirections;
    int TilesToJumpMin = 2, TilesToJumpMax = 4;

private:
    void OnAwake() override {
        EnemyTask::OnAwake();
        enemy->SetMovementDirection(MovementDirection);
        enemy->SetTiles(TilesToJumpMin, TilesToJumpMax);
    }
    void OnStart() override { enemy->StartMove(); }
    TaskStatus OnTick() override {
        return enemy->StartMoving ? TaskStatus::Running : TaskStatus::Success;  // until it lands
    }
    bool MustResume() const override { return enemy && enemy->InAir(); }
};

class GrasshopperAttackAction : public AttackTask<Grasshopper> {};

DESCRIBE(GrasshopperJumpAnimAction, TreeTask)
DESCRIBE(GrasshopperMoveAction, TreeTask, MovementDirection, TilesToJumpMin, TilesToJumpMax)
DESCRIBE(GrasshopperAttackAction, TreeTask)
