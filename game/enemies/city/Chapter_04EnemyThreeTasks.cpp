#include "engine/Random.h"
#include "game/combat/Arena.h"
#include "game/enemies/city/Chapter_04EnemyThree.h"

class Ch_04EnemyThreeMoveAction : public TimedTask<Chapter_04EnemyThree> {
public:
    float RotationSpeed = 240, MovementSpeed = 3;
    float MoveDurationMin = 0.8f, MoveDurationMax = 1.4f;
    float DistFromLastPos = 4.5f;  // minimum distance to the next destination

private:
    void OnStart() override {
        if (!enemy->FindClosestPlayer()) return Refuse();
        enemy->SetRotationSpeed(RotationSpeed);
        enemy->SetMovementSpeed(MovementSpeed);
        timeLeft = Chance().Range(MoveDurationMin, MoveDurationMax);
        Vector3 place = Spot(Arena(1)).AwayFrom(object->Position(), DistFromLastPos).Choose();
        enemy->GetRandomXandZ(place.x, place.z);
        enemy->StartMove();
    }
    void OnEnd() override { enemy->StopMove(); }
};

class Ch_04EnemyThreeRotateAction : public FaceTask<Chapter_04EnemyThree> {};

class Ch_04EnemyThreeAttackAction : public TimedTask<Chapter_04EnemyThree> {
public:
    float MoveTime = 1.6f, MovementSpeed = 7;

private:
    void OnStart() override {
        timeLeft = MoveTime;
        enemy->SetMovementSpeed(MovementSpeed);
        enemy->StartAttack();
    }
    TaskStatus OnTick() override {
        TaskStatus status = TimedTask::OnTick();
        return enemy->HasHitWall() ? TaskStatus::Running : status;
    }
    void OnPause() override { enemy->StopAttack(); }
    void OnResume() override { enemy->StartAttack(); }
    void OnEnd() override { enemy->StopAttack(); }
    bool MustResume() const override { return true; }
};

class Ch_04EnemyThreeMoveBackAction : public TimedTask<Chapter_04EnemyThree> {
public:
    float MovementSpeed = 2, MoveBackTimeDuration = 0.6f;

private:
    void OnStart() override {
        if (!enemy->GetClossestPlayer() && !enemy->FindClosestPlayer()) return Refuse();
        timeLeft = MoveBackTimeDuration;
        enemy->SetMovementSpeed(MovementSpeed);
        enemy->StartMoveBack();
    }
    void OnEnd() override { enemy->StopMoveBack(); }
};

DESCRIBE(Ch_04EnemyThreeMoveAction, TreeTask, RotationSpeed, MovementSpeed, MoveDurationMin,
         MoveDurationMax, DistFromLastPos)
DESCRIBE(Ch_04EnemyThreeRotateAction, TurnTask)
DESCRIBE(Ch_04EnemyThreeAttackAction, TreeTask, MoveTime, MovementSpeed)
DESCRIBE(Ch_04EnemyThreeMoveBackAction, TreeTask, MovementSpeed, MoveBackTimeDuration)
