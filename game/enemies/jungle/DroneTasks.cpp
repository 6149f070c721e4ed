#include "engine/Random.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/enemies/jungle/Drone.h"

class DroneMoveAction : public TimedTask<Drone> {
public:
    float RotationSpeed = 360, MovementSpeed = 4;
    float MoveDurationMin = 1, MoveDurationMax = 2;

private:
    void OnStart() override {
        enemy->SetMovementSpeed(MovementSpeed);
        enemy->SetRotationSpeed(RotationSpeed);
        timeLeft = Chance().Range(MoveDurationMin, MoveDurationMax);
        target = enemy->FindClosestPlayer();
        enemy->SetTarget(target.Get());
        enemy->StartMove();
    }
    TaskStatus OnTick() override { return target ? TimedTask::OnTick() : TaskStatus::Failure; }
    void OnEnd() override { enemy->StopMove(); }

    Ref<SceneObject> target;
};

// Also aims the dash at where the target is when this task begins.
class DroneMoveBackAction : public TimedTask<Drone> {
public:
    float MovementSpeed = 3;
    float MoveBackTimeDuration = 0.6f;

private:
    void OnStart() override {
        enemy->SetMovementSpeed(MovementSpeed);
        timeLeft = MoveBackTimeDuration;
        target = enemy->GetClossestPlayer();
        if (!target) target = enemy->FindClosestVisiblePlayer();
        if (!target) return;
        enemy->SetAttackDirection((target->Position() - object->Position()).Normalized());
        enemy->StartMoveBack();
    }
    TaskStatus OnTick() override { return target ? TimedTask::OnTick() : TaskStatus::Failure; }
    void OnEnd() override { enemy->StopMoveBack(); }

    Ref<SceneObject> target;
};

class DroneAttackAction : public EnemyTask<Drone> {
public:
    float MovementSpeed = 10;
    float MovementDurationMin = 0.8f, MovementDurationMax = 1;

private:
    void OnStart() override {
        enemy->SetMovementSpeed(MovementSpeed);
        timeLeft = Chance().Range(MovementDurationMin, MovementDurationMax);
        OnResume();
    }
    TaskStatus OnTick() override {
        timeLeft -= TickInterval();
        return timeLeft > 0 || enemy->Strafe ? TaskStatus::Running : TaskStatus::Success;
    }
    void OnPause() override {
        enemy->StopAttack();
        enemy->StopRotateBodyXAxis();
    }
    void OnResume() override {
        enemy->StartAttack();
        enemy->StartRotateBodyXAxis();
    }
    void OnEnd() override { OnPause(); }

    float timeLeft = 0;
};

// Flies away from a wall. Gives up if it is paused.
class DroneStrafingAction : public TimedTask<Drone> {
public:
    float StrafingTimer = 0.7f, StrafingSpeed = 3;

private:
    void OnStart() override {
        timeLeft = StrafingTimer;
        enemy->StrafingSpeed = StrafingSpeed;
        if (enemy->NearStaticWall) enemy->StartStrafing();
    }
    TaskStatus OnTick() override {
        return enemy->NearStaticWall ? TimedTask::OnTick() : TaskStatus::Failure;
    }
    void OnPause() override {
        enemy->StopRotateBodyXAxis();
        enemy->StopStrafing();
    }
    void OnEnd() override { OnPause(); }
};

class StaticWallDetectionAction : public TreeTask {
    TaskStatus OnUpdate() override {
        return object->Get<Drone>()->NearStaticWall ? TaskStatus::Success : TaskStatus::Failure;
    }
};

DESCRIBE(DroneMoveAction, TreeTask, RotationSpeed, MovementSpeed, MoveDurationMin, MoveDurationMax)
DESCRIBE(DroneMoveBackAction, TreeTask, MovementSpeed, MoveBackTimeDuration)
DESCRIBE(DroneAttackAction, TreeTask, MovementSpeed, MovementDurationMin, MovementDurationMax)
DESCRIBE(DroneStrafingAction, TreeTask, StrafingTimer, StrafingSpeed)
DESCRIBE(StaticWallDetectionAction, TreeTask)
