#include "game/economy/MenuSceneTopBarRewardManager.h"

#include "engine/Describe.h"

DESCRIBE(MenuSceneTopBarRewardManager, Component)
