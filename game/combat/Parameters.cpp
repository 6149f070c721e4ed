#include "game/combat/Parameters.h"

#include "engine/StartOver.h"

STARTS_OVER(Parameters, PlayerMaxLevel, ReturnDamagePercentage)
