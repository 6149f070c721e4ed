// The boss hunt's button on the home page: the first hunt of a day is free, the second costs
// energy, and after that it is closed until midnight in the player's time zone.
#pragma once

#include "engine/Component.h"

class Label;

class BossHuntButton : public Component {
public:
    void InitializeButton();
    std::string GetRemainingTime() const;  // until the next day's hunts

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    int64_t TimeLeft() const;  // in milliseconds

    Ref<SceneObject> _freeButton, _pricedButton, _disabledButton;  // shown over the icon
    Ref<Label> _priceText, _timerText;
    float untilNextRequest = 0;  // seconds until it asks again whether a new day has begun
};
