#include "game/modes/BossHuntInitializer.h"

#include "engine/StartOver.h"
#include "game/modes/BossHuntUnlock.h"

STARTS_OVER(BossHuntInitializer, SceneToLoad)
STARTS_OVER(BossHuntUnlock, IsUnlocked)
