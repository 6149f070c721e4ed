// The moves of enemies that think in tiles: they choose one, and end there or when it takes too
// long.
#pragma once

#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/core/MatrixMovingEnemies.h"

class WalkTask : public EnemyTask<MatrixMovingEnemies> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float TimeIfStuck = 4;
    float ChaseChance = 0;  // of walking towards the closest player; else anywhere

protected:
    virtual void Go(Vector3 destination) = 0;  // at the start, and on after a pause
    virtual void Halt() = 0;                   // for a pause
    virtual void Arrive() {}
    virtual float Tolerance() const = 0;  // how near is there

    void OnAwake() override;
    void OnStart() override;
    TaskStatus OnTick() override;
    void OnPause() override { Halt(); }
    void OnResume() override { Go(destination); }

    Vector3 destination;

private:
    Vector3 ChooseDestination();

    float timeLeft = 0;
};

// Moves an enemy that has no agent.
class StepTask : public WalkTask {
protected:
    virtual float TurnSpeed() const = 0;  // degrees a second

    void Go(Vector3) override { enemy->StartMove(); }
    void Halt() override { enemy->StopMove(); }
    void Arrive() override { enemy->StopMove(); }
    float Tolerance() const override { return 0.1f; }
    void OnStart() override;
    TaskStatus OnTick() override;

private:
    Vector3 direction;
};

// Turns an enemy to where the closest player stood when it began. Fails when there is none.
class TurnTask : public EnemyTask<EnemyBehavior> {
public:
    float RotationSpeed = 300;  // degrees a second

protected:
    virtual float Tolerance() const { return 0.1f; }  // degrees
    virtual SceneObject* ChooseTarget() { return enemy->FindClosestPlayer(); }
    virtual Vector3 Aim() const { return target->Position(); }

    void OnStart() override;
    TaskStatus OnTick() override;

    Ref<SceneObject> target;

private:
    Vector3 direction;
};

// Tells the enemy, too, whom it turns to.
template <class Enemy>
class FaceTask : public TurnTask {
protected:
    void OnStart() override {
        TurnTask::OnStart();
        if (target) static_cast<Enemy&>(*enemy).SetTarget(target.Get());
    }
};

// Orders one attack and goes on.
class StrikeTask : public EnemyTask<EnemyBehavior> {
    void OnStart() override { enemy->StartAttack(); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};
