#include "game/bosses/city/Chapter_04BossFourParent.h"
#include "game/enemies/core/EnemyTask.h"

template <Ch_04BossFourAttackTypes Kind>
class Ch_04BossFourAttack : public AttackTask<Chapter_04BossFourParent> {
protected:
    void OnStart() override {
        enemy->AttackType = Kind;
        AttackTask::OnStart();
    }
};

using enum Ch_04BossFourAttackTypes;
class Ch_04BossFourCornerAttackAction : public Ch_04BossFourAttack<CornerAttack> {};
class Ch_04BossFourCircleAttackAction : public Ch_04BossFourAttack<CircleAttack> {};

// Never twice in a row.
class Ch_04BossFourAttackingSeparatelyAction : public Ch_04BossFourAttack<SeparatelyAttack> {
    void OnStart() override {
        Choose(SeparatelyAttack) ? Ch_04BossFourAttack::OnStart() : Refuse();
    }
};

DESCRIBE(Ch_04BossFourCornerAttackAction, TreeTask)
DESCRIBE(Ch_04BossFourCircleAttackAction, TreeTask)
DESCRIBE(Ch_04BossFourAttackingSeparatelyAction, TreeTask)
