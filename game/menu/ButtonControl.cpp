#include "game/menu/ButtonControl.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/menu/WorldScreenController.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/platform/AdLimits.h"
#include "game/platform/AnalyticsManager.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/stage/RunReport.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(ButtonControl, Component, offlineChapter, ShowPowerupsPopup, OnPlayButtonClick,
         OnBossHuntClick, OnContinuePlayButtonClick)

using GamesparksData::PlayerData;

void ButtonControl::OnEnable() {
    RunReport::OnRewardsReceived.Add(this, &ButtonControl::ReloadMenu);
}
void ButtonControl::OnDisable() {
    RunReport::OnRewardsReceived.Remove(this, &ButtonControl::ReloadMenu);
}

// Reloads the menu when the result of an earlier run only arrives now, as it can bring new
// chapters, gifts and lessons.
void ButtonControl::ReloadMenu() {
    if (!_onPlayButtonClicked) Scenes::Load(Scenes::ActiveName());
}

void ButtonControl::OnFirstFrame() {
    CharacterSelectPopup::PlayAsStoredHero();
    RunReport::ResendPending();
    ChangeNamePopup::CheckNameAvailabiltyTutorial();  // in case it couldn't be sent after boot camp
    if (EliasController::Instance) EliasController::Instance->PlayTheme("Menu", 1);
    DailyQuestManager::Instance().Initialize();
    FinishMenuTutorial();
    UpdateGemAdButton();
}

// Players who had made progress before there was a tutorial don't need it.
void ButtonControl::FinishMenuTutorial() {
    MenuTutorialManagerFreedom* tutorial = MenuTutorialManagerFreedom::Instance.Get();
    if (!tutorial || !IsSignedIn()) return;
    const auto& progress = PlayerData.LevelProgress;
    bool hasProgress = !PlayerData.AcquiredTalents.empty() || !PlayerData.Inventory.empty() ||
                       (!progress.empty() && progress.front().Level >= 10);
    bool isFirstCheck = Preferences::GetInt("Tutorial_Finish_Check") == 0;
    Preferences::SetInt("Tutorial_Finish_Check", 1);
    if ((isFirstCheck && hasProgress) || PlayerData.HasFinishedTutorial)
        tutorial->FinishTutorialAutomatic();
}

void ButtonControl::UpdateGemAdButton() {
    WorldScreenController* home = WorldScreenController::Instance.Get();
    if (home && home->AdGemsButtonAnimator && IsSignedIn())
        home->AdGemsButtonAnimator->SetBool("AdGemsButtonScaleStart",
                                            DiamondMenuAdLimit.GetRemainingAds() > 0);
}

void ButtonControl::OnApplicationPause(bool isPaused) {
    if (isPaused) AnalyticsManager::LogEvent("on_application_pause");
}
