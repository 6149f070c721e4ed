// Parts that repeat the menu's top bar elsewhere.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Image;
class Label;

// The amounts above a screen in the stage, updated each time the screen opens.
class TopBarTextUpdater : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<CanvasGroup> ParentCanvasGroup;
    Ref<Label> _levelText, _lightningText, _coinText, _diamondText;
    Ref<Image> _energyFillImage;
    bool isShown = false;
};

// A copy of the menu's top bar, shown over a wheel.
class MenuSpinnerWheelTopBarUI : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Label> LevelText, EnergyText, CoinText, DiamondText;
    Ref<Image> LevelFill, EnergyFill;
    Ref<SceneObject> TimerEnergyText;
};
