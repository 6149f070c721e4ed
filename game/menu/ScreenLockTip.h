// Stands on something in the menu that is still locked, and tells what opens it: in the speech
// bubble, or, where there is a header, in a popup.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class ScreenLockTip : public Component {
public:
    void OnPointerClick();
    void OnLockButtonClick();                             // always in the popup
    void SetTip(const std::string& key, int number = 0);  // which stands for #NUMBER#
    void SetLevel(int level);                             // from which on it opens
    void SetRuns(int runs);                               // that are still to be played

private:
    void CheckContent(ContentReport& report) const override;

    std::string _TipText, _headerText;  // keys
    std::string _levelToUnlock;         // stands for #NUMBER#
    SpriteName _spriteIcon = "Lock";    // in the popup
    float _HeightOffset = 90;           // of the bubble, above the middle
};
