// Gifts that wait beside the path of a chapter, for whoever has come as far as their stage.
#pragma once

#include <string>

struct ChapterRewards {
    std::string RewardID;
    int stage = 0;
    bool taken = false;
};
