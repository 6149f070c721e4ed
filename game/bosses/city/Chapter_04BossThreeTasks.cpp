#include "game/bosses/city/Chapter_04BossThree.h"
#include "game/combat/Arena.h"
#include "game/combat/Steering.h"

class Ch_04BossThreeMoveAction : public StrollTask {
    // Prefers the innermost part of the arena. If the point chosen there is too close to him, he
    // goes farther out.
    Vector3 ChoosePlace() const override {
        Vector3 here = object->Position(), position = Spot(Arena(4)).Choose();
        if (!IsAt(*object, position, Distance)) return position;
        return Spot(Arena(3, 3, 4, 4)).AwayFrom(here, Distance).Choose();
    }
};

class Ch_04BossThreeRotateAction : public FaceTask<GlidingEnemy> {};

// Never the same twice in a row.
template <Ch_04BossThreeAttackTypes Kind>
class Ch_04BossThreeAttack : public AttackTask<Chapter_04BossThree> {
    void OnStart() override { Choose(Kind) ? AttackTask::OnStart() : Refuse(); }
};

class Ch_04BossThreeCircleAttackAction
    : public Ch_04BossThreeAttack<Ch_04BossThreeAttackTypes::CircleAttack> {};
class Ch_04BossThreeForwardAttackAction
    : public Ch_04BossThreeAttack<Ch_04BossThreeAttackTypes::ForwardAttack> {};
class Ch_04BossThreeDropedAttackAction
    : public Ch_04BossThreeAttack<Ch_04BossThreeAttackTypes::DropedAttack> {};

DESCRIBE(Ch_04BossThreeMoveAction, StrollTask)
DESCRIBE(Ch_04BossThreeRotateAction, TurnTask)
DESCRIBE(Ch_04BossThreeCircleAttackAction, TreeTask)
DESCRIBE(Ch_04BossThreeForwardAttackAction, TreeTask)
DESCRIBE(Ch_04BossThreeDropedAttackAction, TreeTask)
