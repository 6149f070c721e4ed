// One day of the daily gifts: taken, ready or still locked.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class CanvasGroup;
class Image;
class Label;

class NewDailyGiftUI : public Component {
public:
    // Days count from 1. An amount of -1 is not shown.
    void InitializeDailyGiftUI(const SpriteName& rewardImage, DailyGiftRewardStatus status, int day,
                               int amount);
    void PutCheckmark();

private:
    Ref<Image> _rewardImage;
    Ref<CanvasGroup> _collectedReward, _defaultBackground, _unlockImage;
    Ref<Label> _dayText, _amountText;
    Ref<CanvasGroup> _thisCanvasGroup;
};
