// Keys and cheats for the game's makers. They act only when the game was started with --developer,
// and the keys only with Ctrl held, so that nobody meets them by accident.
#pragma once

#include "engine/Input.h"

struct Developer {
    static inline bool isOn = false;
    static bool KeyWentDown(Key key) {
        return isOn && Input::IsHeld(Key::Control) && Input::WentDown(key);
    }
};
