#include "engine/Random.h"
#include "game/bosses/jungle/BombermanBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/EnemyTask.h"

// Flies to a random place, or to the start of a row of mines.
class BombermanBossMoveAction : public TimedTask<BombermanBoss> {
public:
    float TimeForMoving = 5;  // seconds at most

protected:
    virtual std::optional<Vector3> ChoosePlace() {
        Area arena = Arena(1);
        return Vector3{Chance().Range(arena.from.x, arena.to.x), 0,
                       Chance().Range(arena.from.z, arena.to.z)};
    }

private:
    void OnStart() override {
        timeLeft = TimeForMoving;
        std::optional<Vector3> place = ChoosePlace();
        if (!place) return Refuse();
        enemy->SetDestination(*place);
        enemy->StartMove();
    }
    bool IsDone() override { return enemy->HasArrived(); }
    void OnEnd() override { enemy->StopMove(); }
};

// Flies to where a row of mines that passes close to a player can start.
class BombermanBossBlastMineMoveAction : public BombermanBossMoveAction {
    std::optional<Vector3> ChoosePlace() override {
        SceneObject* target = enemy->FindClosestPlayer();
        return target ? enemy->ChooseLine(target->Position().z) : std::nullopt;
    }
};

class BombermanBossAttackAction : public AttackTask<BombermanBoss> {
public:
    BoomerBossAttackTypes AttackType = BoomerBossAttackTypes::ThreeBulletsAttack;

private:
    void OnStart() override {
        if (SceneObject* target = enemy->FindClosestPlayer()) enemy->SetTarget(target);
        enemy->SetAttackType(AttackType);
        if (AttackType != BoomerBossAttackTypes::ThreeBulletsAttack)
            enemy->SetDestination(OtherEnd());
        AttackTask::OnStart();
    }

    // The other end of his row, or a random place at the opposite end of the arena.
    Vector3 OtherEnd() const {
        Area arena = Arena(1);
        Vector3 place = object->Position(), middle = (arena.from + arena.to) / 2;
        if (AttackType == BoomerBossAttackTypes::DropMineBlast)
            return {place.x < middle.x ? arena.to.x : arena.from.x, 0, place.z};
        return {Chance().Range(arena.from.x, arena.to.x), 0,
                place.z >= middle.z ? arena.from.z : arena.to.z};
    }
};

DESCRIBE(BombermanBossMoveAction, TreeTask, TimeForMoving)
DESCRIBE(BombermanBossBlastMineMoveAction, BombermanBossMoveAction)
DESCRIBE(BombermanBossAttackAction, TreeTask, AttackType)
