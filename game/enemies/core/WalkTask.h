// Movement tasks for enemies that move tile by tile. They pick a destination, and end on arrival or
// when it takes too long.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyTask.h"

class WalkTask : public TimedTask<MatrixMovingEnemies> {
public:
    EnemyMovementDirection MovementDirection = EnemyMovementDirection::NormalMove;
    int TilesToMoveMin = 2, TilesToMoveMax = 5;
    float TimeIfStuck = 4;
    float ChaseChance = 0;  // of walking towards the closest player; otherwise it goes anywhere
    float Reach = 0;        // ends as soon as a player is this close

protected:
    virtual void Go() = 0;                // sets off for the destination
    virtual float Tolerance() const = 0;  // distance that counts as arrived

    void OnAwake() override;
    void OnStart() override;
    bool IsDone() override;

    Vector3 destination;

private:
    Vector3 ChooseDestination();
};

// Moves an enemy that has an agent, and stops it at the end.
class AgentTask : public WalkTask {
public:
    float Distance = 0.3f;  // from the destination, at which the task ends
    float RotationSpeed = 360;

private:
    void Go() override;
    void OnEnd() override;
    float Tolerance() const override { return Distance; }
};

// Moves an enemy that has no agent.
class StepTask : public WalkTask {
public:
    float RotationSpeed = 360;  // degrees a second

protected:
    virtual float TurnSpeed() const { return RotationSpeed; }

    void Go() override { enemy->StartMove(); }
    void OnPause() override { enemy->StopMove(); }
    void OnResume() override { enemy->StartMove(); }
    void OnEnd() override { enemy->StopMove(); }
    float Tolerance() const override { return 0.1f; }
    void OnStart() override;
    TaskStatus OnTick() override;

private:
    Vector3 direction;
};

// Turns an enemy to where the closest player was when the task began. Fails if no player is within
// reach, so that the enemy walks on instead of attacking thin air.
class TurnTask : public EnemyTask<EnemyBehavior> {
public:
    float RotationSpeed = 300;  // degrees a second
    float Reach = std::numeric_limits<float>::infinity();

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

// Also sets the enemy's target.
template <class Enemy>
class FaceTask : public TurnTask {
protected:
    void OnStart() override {
        TurnTask::OnStart();
        if (target) static_cast<Enemy&>(*enemy).SetTarget(target.Get());
    }
};
