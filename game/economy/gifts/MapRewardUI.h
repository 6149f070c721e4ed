// A gift beside the path of the chapter map.
#pragma once

#include "engine/Component.h"
#include "game/economy/gifts/ChapterRewards.h"

class MapRewardUI : public Component {
public:
    ChapterRewards reward;
    bool available = false;  // the player has come this far

    void SetAvailability(bool isAvailable) { available = isAvailable; }
    void SetTextData(int, const std::string&) {}  // the stage to reach, and its chapter's number
};
