#include <optional>

#include "engine/Random.h"
#include "engine/navigation/Agent.h"
#include "engine/trees/BehaviourTree.h"
#include "game/bosses/jungle/TankBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/WalkTask.h"

class TankBossOpenDoorAction : public EnemyTask<TankBoss> {
    void OnStart() override { enemy->MoveDoor(true); }
    TaskStatus OnTick() override {
        return enemy->CanFireRocket ? TaskStatus::Success : TaskStatus::Running;
    }
};

class TankBossFireRocketAction : public EnemyTask<TankBoss> {
    TaskStatus OnTick() override {
        if (SceneObject* closest = enemy->FindClosestPlayer()) {
            enemy->Target = closest;
            enemy->LaunchRocket();
        }
        return TaskStatus::Success;
    }
};

class TankBossClosedDoorAction : public EnemyTask<TankBoss> {
    void OnStart() override { enemy->MoveDoor(false); }
    TaskStatus OnTick() override { return TaskStatus::Success; }
};

// Drives to the middle row of the arena, or close to the gate.
class TankBossGoAction : public EnemyTask<TankBoss> {
protected:
    virtual float Row(const Area& arena) const = 0;

    void Go() {
        Area arena = Arena(2);
        enemy->SetDestination({Chance().Range(arena.from.x, arena.to.x), 0, Row(Arena())});
        enemy->StartMove();
    }
    void OnStart() override { Go(); }
    TaskStatus OnTick() override {
        if (!enemy->StartMoving) return TaskStatus::Failure;
        return IsAt(*object, enemy->Destination, 0.5f) ? TaskStatus::Success : TaskStatus::Running;
    }
    void OnEnd() override { enemy->StopMove(); }
};

class TankBossGoMiddleAction : public TankBossGoAction {  // only if he is below it
    float Row(const Area& arena) const override { return (arena.from.z + arena.to.z) / 2; }
    void OnStart() override {
        if (object->Position().z < Row(Arena())) Go();
    }
};

class TankBossGoUpAction : public TankBossGoAction {
    float Row(const Area& arena) const override { return arena.to.z - 4; }
};

// Remembers where a player is, turns there and lights his thrusters.
class TankBossHoverBackAction : public TimedTask<TankBoss> {
public:
    float TimeToMove = 0.8f;  // seconds

private:
    void OnStart() override {
        timeLeft = TimeToMove;
        SceneObject* closest = enemy->FindClosestPlayer();
        tree->SetVector("ChargeDestination",
                        closest ? closest->Position() : enemy->object->Position());
        enemy->Share("ActivateThrusterEffect");
    }
    TaskStatus OnTick() override {
        Vector3 direction = FlatDirection(object->Position(), tree->GetVector("ChargeDestination"));
        TurnTowards(*object, direction, enemy->RotationSpeed * TickInterval());
        return TimedTask::OnTick();
    }
};

// Rams the place that TankBossHoverBackAction has remembered. After a pause he has to gather speed
// again.
class TankBossHoverChaseAction : public TimedTask<TankBoss> {
public:
    float TimeToMove = 1.5f;  // seconds
    float TimesFaster = 4, Acceleration = 40;

private:
    void OnStart() override {
        timeLeft = TimeToMove;
        enemy->SetDestination(tree->GetVector("ChargeDestination"));
        enemy->SpeedFactor = TimesFaster;
        usualAcceleration = std::exchange(object->Get<Agent>()->acceleration, Acceleration);
        enemy->StartMove();
    }
    void OnPause() override { object->Get<Agent>()->velocity = {}; }
    void OnEnd() override {
        enemy->StopMove();
        enemy->SpeedFactor = 1;
        Agent* agent = object->Get<Agent>();  // null while he is being destroyed
        if (agent && usualAcceleration) agent->acceleration = *usualAcceleration;
    }
    std::optional<float> usualAcceleration;  // empty if the ram began in another player's game
};

class TankBossHoverRotateAction : public TurnTask {};

DESCRIBE(TankBossOpenDoorAction, TreeTask)
DESCRIBE(TankBossFireRocketAction, TreeTask)
DESCRIBE(TankBossClosedDoorAction, TreeTask)
DESCRIBE(TankBossGoMiddleAction, TreeTask)
DESCRIBE(TankBossGoUpAction, TreeTask)
DESCRIBE(TankBossHoverBackAction, TreeTask, TimeToMove)
DESCRIBE(TankBossHoverChaseAction, TreeTask, TimeToMove, TimesFaster, Acceleration)
DESCRIBE(TankBossHoverRotateAction, TurnTask)
