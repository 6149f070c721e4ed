#include "game/combat/Arena.h"
#include "game/enemies/core/WalkTask.h"
#include "game/enemies/desert/TornadoEnemy.h"

class TornadoEnemyMoveAction : public StepTask {};

// Turns to the closest player, or to the middle of the arena if both are near the same wall.
class TornadoEnemyRotateAction : public TurnTask {
    static bool AreNearSameWall(Vector3 one, Vector3 other) {
        Area inner = Arena(3);
        return std::max(one.x, other.x) <= inner.from.x || std::min(one.x, other.x) >= inner.to.x ||
               std::max(one.z, other.z) <= inner.from.z || std::min(one.z, other.z) >= inner.to.z;
    }
    Vector3 Aim() const override {
        Area arena = Arena();
        bool isAtSide = AreNearSameWall(object->Position(), target->Position());
        return isAtSide ? (arena.from + arena.to) / 2 : target->Position();
    }
};

class TornadoEnemyAttackAction : public AttackTask<TornadoEnemy> {};

DESCRIBE(TornadoEnemyMoveAction, StepTask)
DESCRIBE(TornadoEnemyRotateAction, TurnTask)
DESCRIBE(TornadoEnemyAttackAction, TreeTask)
