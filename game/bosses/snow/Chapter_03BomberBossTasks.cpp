#include "game/bosses/snow/Chapter_03BomberBossEnemy.h"

class Chapter_03BomberBossMoveAction : public GlideTask {};

class Chapter_03BomberBossRotateAction : public GlideTurnTask {};

template <Chapter_03BomberBossAttackTypes Kind>
class Chapter_03BomberBossAttack : public AttackTask<Chapter_03BomberBossEnemy> {
    void OnStart() override {
        enemy->AttackType = Kind;
        AttackTask::OnStart();
    }
};

using enum Chapter_03BomberBossAttackTypes;
class Chapter_03BomberBossRandomStraightAttack
    : public Chapter_03BomberBossAttack<RandomBulletsStraightAttack> {};
class Chapter_03BomberBossRandomDiagonalAttack
    : public Chapter_03BomberBossAttack<RandomBulletsDiagonalAttack> {};
class Chapter_03BomberBossDoubleAttack : public Chapter_03BomberBossAttack<DoubleAttack> {};

DESCRIBE(Chapter_03BomberBossMoveAction, GlideTask)
DESCRIBE(Chapter_03BomberBossRotateAction, TurnTask)
DESCRIBE(Chapter_03BomberBossRandomStraightAttack, TreeTask)
DESCRIBE(Chapter_03BomberBossRandomDiagonalAttack, TreeTask)
DESCRIBE(Chapter_03BomberBossDoubleAttack, TreeTask)
