// Talks between figures. Nobody shows them yet.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Object.h"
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

class DialogScreen : public Component {
public:
    static inline Ref<DialogScreen> Instance;
    void Show(const DialogData&, const std::vector<CharacterInfo>&) {}
};
