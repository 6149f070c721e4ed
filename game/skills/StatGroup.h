// Shows the hero's health and damage, and the player's runes where they can revive him.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Label;

class StatGroup : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Label> _hpText, _apText, _runeText;
    Ref<CanvasGroup> _canvasGroup;  // the texts are only updated while it is visible
};
