// The button that buys the next level of a talent, and its price. Whose own level is too low for it
// is told so in its place.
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
