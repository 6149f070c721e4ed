// The button that buys the next talent level, with its price. If the player's own level is too low,
// a message takes its place.
#pragma once

#include "engine/Component.h"

class Button;
class Label;

class TalentUpgradeButtonControl : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Button> _button;
    Ref<Label> _costText, _reachNextLevelText;
};
