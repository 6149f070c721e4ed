// What figures say to each other, and who they are.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

struct DialogLine {
    int Speaker = 0;
    std::string Text;
};

struct DialogData {
    std::vector<DialogLine> DialogLines;
};

struct CharacterInfo {  // a speaker
    std::string CharacterName;
    SpriteName CharacterSprite;
};

class CharacterInfoHolder : public Component {
public:
    CharacterInfo DialogInfo;
};
