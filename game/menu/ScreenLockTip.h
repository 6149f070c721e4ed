// Placed on something in the menu that is still locked; explains how to unlock it, in the speech
// bubble or, if there is a header, in a popup.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class ScreenLockTip : public Component {
public:
    void OnPointerClick();
    void OnLockButtonClick();                             // always in the popup
    void SetTip(const std::string& key, int number = 0);  // `number` replaces #NUMBER#
    void SetLevel(int level);                             // the level that unlocks it
    void SetRuns(int runs);                               // how many are still to be played

private:
    void CheckContent(ContentReport& report) const override;

    std::string _TipText, _headerText;  // localization keys
    std::string _levelToUnlock;         // replaces #NUMBER#
    SpriteName _spriteIcon = "Lock";    // in the popup
    float _HeightOffset = 90;           // of the bubble, above the centre
};
