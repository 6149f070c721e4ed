#include "game/enemies/snow/Chapter_03BomberEnemy.h"

class Chapter_03BomberMoveAction : public GlideTask {};

class Chapter_03BomberRotateAction : public GlideTurnTask {};

class Chapter_03BomberAttackAction : public AttackTask<Chapter_03BomberEnemy> {};

DESCRIBE(Chapter_03BomberMoveAction, GlideTask)
DESCRIBE(Chapter_03BomberRotateAction, TurnTask)
DESCRIBE(Chapter_03BomberAttackAction, TreeTask)
