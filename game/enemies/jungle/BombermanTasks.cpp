#include "game/enemies/jungle/Bomberman.h"

class BombermanMoveAction : public GlideTask {};

class BombermanRotateAction : public GlideTurnTask {};

class BombermanAttackAction : public AttackTask<Bomberman> {};

DESCRIBE(BombermanMoveAction, GlideTask)
DESCRIBE(BombermanRotateAction, TurnTask)
DESCRIBE(BombermanAttackAction, TreeTask)
