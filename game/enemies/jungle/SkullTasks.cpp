#include "game/enemies/core/ChasingEnemy.h"

class SkullFindTargetAction : public FindTargetTask {};

class SkullMoveAction : public ChaseTask {};

DESCRIBE(SkullFindTargetAction, TreeTask)
DESCRIBE(SkullMoveAction, ChaseTask)
