#include "game/backend/records/Chapter.h"

#include "engine/Describe.h"

DESCRIBE(GamesparksData::Chapter, void, ChapterID, ChapterName, OrderNumText, SceneDatas,
         RewardItems)
