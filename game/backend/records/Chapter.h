// A chapter as the chapter map tells of it.
#pragma once

#include "game/backend/records/Levels.h"

namespace GamesparksData {

struct Chapter {
    int ChapterID = 0;         // its order number
    std::string ChapterName;   // a key of the string table
    std::string OrderNumText;  // as the player counts
    std::vector<LevelData> SceneDatas;
    std::vector<ChapterRewards> RewardItems;
};

}  // namespace GamesparksData
