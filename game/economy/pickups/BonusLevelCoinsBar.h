// Replaces the experience bar while a good bonus room counts down.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CanvasGroup;
class Image;
class Label;

class BonusLevelCoinsBar : public Component {
public:
    static inline Ref<BonusLevelCoinsBar> Instance;

    Ref<Image> CoinsBarFill;
    Ref<CanvasGroup> ExperienceBar;
    Ref<Label> TimerText;
    Ref<CanvasGroup> BonusCanvasGroup;

    void TurnOffBonusLevelCoinsBar();

protected:
    void OnCreate() override;
};
