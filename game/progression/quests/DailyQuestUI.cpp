#include "game/progression/quests/DailyQuestUI.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/progression/quests/DailyQuestPopupControl.h"
#include "game/progression/quests/Quests.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"

DESCRIBE(DailyQuestUI, Component, _fill, _sliderText, _descriptionText, _xpText, _goToButton,
         _claimButton, _checkmark, OnGoToButtonClick, OnClaimButtonClick)

void DailyQuestUI::InitializeUI(class Quest& quest) {
    Quest = &quest;
    _xpText->SetText(Text("x", quest.XP));
    for (auto& goal : quest.QuestGoals) {
        _fill->fill = float(goal->CurrentAmount) / float(goal->RequiredAmount);
        _sliderText->SetText(Text(goal->CurrentAmount, "/", goal->RequiredAmount));
        _descriptionText->SetText(StringExtension::Replace(
            LocalizationController::GetSingleText(Text("Daily_QM", goal->ID)), "#NUMBER#",
            Text(goal->RequiredAmount)));
    }

    bool isInProgress = quest.QuestStatus == DailyQuestStatus::InProgress;
    bool isClaimed = quest.QuestStatus == DailyQuestStatus::RewardCollected;
    object->Get<CanvasGroup>()->opacity = isClaimed ? 0.55f : 1;
    object->Get<Image>()->color = Color::FromHex(isInProgress || isClaimed ? 0x3A4B9C : 0x4460C8);
    _fill->color = Color::FromHex(isInProgress ? 0x54C8FF : 0x5FDD6C);
    _goToButton->SetActive(isInProgress);
    _claimButton->SetActive(!isInProgress && !isClaimed);
    _checkmark->SetActive(isClaimed);
}

void DailyQuestUI::OnGoToButtonClick() {
    Quest->GoToButtonClick();
}

void DailyQuestUI::OnClaimButtonClick() {
    if (!Quest->Claim()) return PopupManager::Instance->ShowConnectionLostNotification();
    Sound::Play("QuestClaimClick");
    LogInfo("Claimed Quest ", Quest->Name, ",", Quest->ID);
    DailyQuestPopupControl::Instance->SendXP(*_xpText->object);
    DailyQuestPopupControl::Instance->RefreshPopup();
}

void DailyQuestUI::PrintData() const {
    LogError("Quest :", Quest->Name, "\nStatus: ", NameOf(Quest->QuestStatus));
}
