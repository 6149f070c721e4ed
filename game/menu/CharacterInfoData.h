// One hero that the player can choose.
#pragma once

#include <string>

#include "engine/Template.h"

struct CharacterInfoData {
    std::string CharacterName;
    Template<> MapCharacterSprite;  // his figure on the stage map
};
