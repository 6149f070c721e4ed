#include "game/enemies/snow/RockTrollEnemy.h"

class RockTrollRotateAction : public AimTask {};

class RockTrollAttackAction : public AttackTask<RockTrollEnemy> {};

DESCRIBE(RockTrollRotateAction, AimTask)
DESCRIBE(RockTrollAttackAction, TreeTask)
