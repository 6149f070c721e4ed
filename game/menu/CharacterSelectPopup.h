// The choice of a hero, in the place of the equipment page.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class CharacterSelectPopup : public MonoAwakeSingleton<CharacterSelectPopup> {
public:
    void OpenScreen() {}
};
