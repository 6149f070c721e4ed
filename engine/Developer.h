// Keys and cheats for developers. They work only if the game was started with --developer. All keys
// but F5 also need Ctrl, so that nobody triggers them by accident.
#pragma once

#include "engine/Input.h"

struct Developer {
    static inline bool isOn = false;
    static bool KeyWentDown(Key key) {
        return isOn && Input::IsHeld(Key::Control) && Input::WentDown(key);
    }
};
