#include "game/skills/PowerUpControl.h"

#include "engine/StartOver.h"

STARTS_OVER(PowerUpControl, SpentAmountOfDiamonds)
