// A chapter as the chapter map shows it.
#pragma once

#include "game/backend/records/Levels.h"

namespace GamesparksData {

struct Chapter {
    int ChapterID = 0;         // its order number
    std::string ChapterName;   // localization key
    std::string OrderNumText;  // the number shown to the player
    std::vector<LevelData> SceneDatas;
    std::vector<ChapterRewards> RewardItems;
};

}  // namespace GamesparksData
