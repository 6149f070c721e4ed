#include "game/enemies/core/WalkTask.h"

class GolemEnemyMoveAction : public StepTask {};

DESCRIBE(GolemEnemyMoveAction, StepTask)
