#include "game/modes/BossHuntInitializer.h"

#include "engine/StartOver.h"

STARTS_OVER(BossHuntInitializer, SceneToLoad)
