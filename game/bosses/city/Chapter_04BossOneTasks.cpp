#include "game/bosses/city/Chapter_04BossOne.h"
#include "game/enemies/core/EnemyTask.h"

template <Ch_04BossOneAttackTypes Kind>
class Ch_04BossOneAttack : public AttackTask<Chapter_04BossOne> {
protected:
    void OnStart() override {
        SceneObject* target = enemy->FindClosestPlayer();
        if (!target) return Refuse();
        enemy->SetTarget(target);
        enemy->AttackType = Kind;
        AttackTask::OnStart();
    }
};

class Ch_04BossOneVerticalAttackAction
    : public Ch_04BossOneAttack<Ch_04BossOneAttackTypes::VerticalBombAttack> {};
class Ch_04BossOneHorizontalAttackAction
    : public Ch_04BossOneAttack<Ch_04BossOneAttackTypes::HorizontalBombAttack> {};

// Fails while earlier puddles remain.
class Ch_04BossOneJumpAttackAction
    : public Ch_04BossOneAttack<Ch_04BossOneAttackTypes::JumpAttack> {
    void OnStart() override { enemy->HasPuddles() ? Refuse() : Ch_04BossOneAttack::OnStart(); }
};

// Hops away, but only while there are puddles.
class Ch_04BossOneMoveAction : public EnemyTask<Chapter_04BossOne> {
    void OnStart() override {
        if (enemy->HasPuddles()) enemy->StartMove();
    }
    TaskStatus OnTick() override {
        return enemy->StartMoving ? TaskStatus::Running : TaskStatus::Success;
    }
    bool MustResume() const override { return true; }
};

DESCRIBE(Ch_04BossOneVerticalAttackAction, TreeTask)
DESCRIBE(Ch_04BossOneHorizontalAttackAction, TreeTask)
DESCRIBE(Ch_04BossOneJumpAttackAction, TreeTask)
DESCRIBE(Ch_04BossOneMoveAction, TreeTask)
