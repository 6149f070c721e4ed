#include "game/backend/records/Chapter.h"

#include "engine/Describe.h"

DESCRIBE(ChapterRewards, void, RewardID, stage)
DESCRIBE(GamesparksData::Chapter, void, ChapterID, ChapterName, OrderNumText, SceneDatas,
         RewardItems)
