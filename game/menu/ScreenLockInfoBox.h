// The speech bubble that tells why something in the menu is locked.
#pragma once

#include <string>

#include "game/services/MonoAwakeSingleton.h"

class Rect;

class ScreenLockInfoBox : public MonoAwakeSingleton<ScreenLockInfoBox> {
public:
    void SetTextAndPosition(const std::string&, Rect*, float) {}
};
