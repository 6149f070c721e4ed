#include "game/economy/gifts/NewDailyGiftUI.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/services/LocalizationController.h"

DESCRIBE(NewDailyGiftUI, Component, _rewardImage, _collectedReward, _defaultBackground,
         _unlockImage, _dayText, _amountText, _thisCanvasGroup)

void NewDailyGiftUI::InitializeDailyGiftUI(const SpriteName& rewardImage,
                                           DailyGiftRewardStatus status, int day, int amount) {
    _rewardImage->sprite = rewardImage;
    _amountText->object->SetActive(amount != -1);
    _amountText->SetText(Text("x", amount));
    _dayText->SetText(Text(LocalizationController::GetSingleText("Day"), day));

    bool isReady = status == DailyGiftRewardStatus::Unlocked;
    _collectedReward->SetShown(status == DailyGiftRewardStatus::Collected);
    _defaultBackground->SetShown(status != DailyGiftRewardStatus::Collected);
    _unlockImage->SetShown(isReady);
    _thisCanvasGroup->SetShown(status != DailyGiftRewardStatus::Locked);
    if (status == DailyGiftRewardStatus::Locked) _thisCanvasGroup->opacity = 0.85f;
    object->Get<CanvasMotion>()->pulse = isReady ? 0.05f : 0;
}

void NewDailyGiftUI::PutCheckmark() {
    _collectedReward->Show();
    CanvasMotion::Grow(*_collectedReward->object);
}
