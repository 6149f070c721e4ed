#include "game/bosses/city/Chapter_04BossTwo.h"

class Ch_04BossTwoMoveAction : public StrollTask {};

class Ch_04BossTwoRotateAction : public FaceTask<GlidingEnemy> {};

class Ch_04BossTwoSprayedAttackAction : public AttackTask<Chapter_04BossTwo> {
    void OnStart() override {
        enemy->AttackType = Ch_04BossTwoAttackTypes::SprayedAttack;
        AttackTask::OnStart();
    }
};

// Never twice in a row.
template <Ch_04BossTwoAttackTypes Kind>
class Ch_04BossTwoOtherAttack : public AttackTask<Chapter_04BossTwo> {
    void OnStart() override { Choose(Kind) ? AttackTask::OnStart() : Refuse(); }
};

class Ch_04BossTwoWallAttackAction
    : public Ch_04BossTwoOtherAttack<Ch_04BossTwoAttackTypes::WallAttack> {};
class Ch_04BossTwoDropedAttackAction
    : public Ch_04BossTwoOtherAttack<Ch_04BossTwoAttackTypes::DropedAttack> {};

DESCRIBE(Ch_04BossTwoMoveAction, StrollTask)
DESCRIBE(Ch_04BossTwoRotateAction, TurnTask)
DESCRIBE(Ch_04BossTwoSprayedAttackAction, TreeTask)
DESCRIBE(Ch_04BossTwoWallAttackAction, TreeTask)
DESCRIBE(Ch_04BossTwoDropedAttackAction, TreeTask)
