#include "engine/Random.h"
#include "game/bosses/jungle/BombermanBoss.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/EnemyTask.h"

// Flies somewhere, or to the end of a line.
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
    bool IsDone() override { return enemy->IsThere(); }
    void OnEnd() override { enemy->StopMove(); }
};

// To where a row of mines may begin that passes by a player.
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

    // Of its line; or somewhere in the arena's other half.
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
