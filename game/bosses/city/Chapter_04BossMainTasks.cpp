#include "game/bosses/city/Chapter_04BossMain.h"

class Ch_04BossMainMoveAction : public StrollTask {};

class Ch_04BossMainRotateAction : public TurnTask {};

using enum Ch_04BossMainAttackTypes;

// Never the same twice in a row.
template <Ch_04BossMainAttackTypes Kind>
class Ch_04BossMainAttack : public AttackTask<Chapter_04BossMain> {
    void OnStart() override { MayStrike() && Choose(Kind) ? AttackTask::OnStart() : Refuse(); }
    bool MayStrike() const {
        if (Kind == BoomerangAttack) return enemy->HasAxe();
        return Kind != WhistleAttack || !enemy->HasRats();
    }
};

class Ch_04BossMainSplitAttackAction : public Ch_04BossMainAttack<SplitAttack> {};
class Ch_04BossMainAxeAttackAction : public Ch_04BossMainAttack<BoomerangAttack> {};
class Ch_04BossMainGunAttackAction : public Ch_04BossMainAttack<GunAttack> {};
class Ch_04BossMainWhistleAttackAction : public Ch_04BossMainAttack<WhistleAttack> {};

DESCRIBE(Ch_04BossMainMoveAction, StrollTask)
DESCRIBE(Ch_04BossMainRotateAction, TurnTask)
DESCRIBE(Ch_04BossMainSplitAttackAction, TreeTask)
DESCRIBE(Ch_04BossMainAxeAttackAction, TreeTask)
DESCRIBE(Ch_04BossMainGunAttackAction, TreeTask)
DESCRIBE(Ch_04BossMainWhistleAttackAction, TreeTask)
