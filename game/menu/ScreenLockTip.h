// Stands on something that is still locked, and tells what opens it: in the speech bubble, or with
// a header in a popup.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class ScreenLockTip : public Component {
public:
    void OnPointerClick();
    void OnLockButtonClick();  // always in the popup

private:
    void CheckContent(ContentReport& report) const override;
    std::string Tip() const;

    std::string _TipText, _headerText, _buttonText;  // the first two are keys
    std::string _levelToUnlock;                      // stands for #NUMBER#
    SpriteName _spriteIcon;
    float _HeightOffset = 90;  // of the bubble, above the middle
};
