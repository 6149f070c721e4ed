// One hero that the player can choose.
#pragma once

#include <string>

struct CharacterInfoData {
    std::string CharacterName;
};
