#include "game/bosses/desert/QueenVezeBoss.h"
#include "game/enemies/core/EnemyTask.h"

class QueenVezeMoveAction : public TimedTask<QueenVezeBoss> {
public:
    float Timer = 2;  // seconds

private:
    void OnStart() override {
        timeLeft = Timer;
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return Refuse();
        enemy->SetTarget(target);
        enemy->StartMove();
    }
    void OnEnd() override {
        if (enemy) enemy->StopMove();
    }
};

// Fails after MaxAttackCounter volleys in a row.
class QueenVezeBulletAttackAction : public AttackTask<QueenVezeBoss> {
public:
    int MaxAttackCounter = 2;

private:
    void OnStart() override {
        if (++enemy->BulletAttackCounter > MaxAttackCounter) return Refuse();
        Choose(QueenVezeAttackTypes::BulletAttack);
        AttackTask::OnStart();
    }
};

// Never runs twice in a row. While enough of her brood is alive, it only resets the volley counter,
// so that the volleys go on.
template <QueenVezeAttackTypes Kind>
class QueenVezeBroodAttack : public AttackTask<QueenVezeBoss> {
    void OnStart() override {
        bool isEnough = enemy->HasFullBrood();
        if (!isEnough && !Choose(Kind)) return Refuse();
        enemy->BulletAttackCounter = 0;
        if (isEnough) return Refuse();
        AttackTask::OnStart();
    }
};

class QueenVezeSwarmAttack : public QueenVezeBroodAttack<QueenVezeAttackTypes::SwarmAttack> {};
class QueenVezeSpawnSwarmAttackAction
    : public QueenVezeBroodAttack<QueenVezeAttackTypes::SpawnSwarmAttack> {};

DESCRIBE(QueenVezeMoveAction, TreeTask, Timer)
DESCRIBE(QueenVezeBulletAttackAction, TreeTask, MaxAttackCounter)
DESCRIBE(QueenVezeSwarmAttack, TreeTask)
DESCRIBE(QueenVezeSpawnSwarmAttackAction, TreeTask)
