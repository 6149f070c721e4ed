#include "game/equipment/LootDropController.h"

#include "engine/StartOver.h"

STARTS_OVER(LootDropController, LootToDrop)
