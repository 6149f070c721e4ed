// The home page's way into the boss hunt: the first one of a day is free, the second costs energy,
// and after that it is shut until midnight where the player is.
#pragma once

#include "engine/Component.h"

class Label;

class BossHuntButton : public Component {
public:
    void InitializeButton();
    std::string GetRemainingTime() const;  // to the next day's hunts

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    int64_t TimeLeft() const;  // in milliseconds

    Ref<SceneObject> _freeButton, _pricedButton, _disabledButton;  // what they lay over the icon
    Ref<Label> _priceText, _timerText;
    float untilQuestion = 0;  // whether a new day has begun, in seconds
};
