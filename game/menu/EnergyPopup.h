// Shows how much energy the player has and when the next unit arrives, and sells more.
#pragma once

#include "engine/Component.h"

class Button;
class Label;

class EnergyPopup : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Label> amount, timeLeft;
    Ref<SceneObject> timer;
    Ref<Button> video;  // shown if one is available
};
