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
    RunReport::OnTaken.Add(this, &ButtonControl::ShowMenuAnew);
}
void ButtonControl::OnDisable() {
    RunReport::OnTaken.Remove(this, &ButtonControl::ShowMenuAnew);
}

// After a run that ended without its result on the screen: chapters, gifts and lessons come from
// it.
void ButtonControl::ShowMenuAnew() {
    if (!_onPlayButtonClicked) Scenes::Load(Scenes::ActiveName());
}

void ButtonControl::OnFirstFrame() {
    CharacterSelectPopup::PlayAsStoredHero();
    RunReport::SendAgain();
    ChangeNamePopup::CheckNameAvailabiltyTutorial();  // for whom the boot camp's end was too early
    if (EliasController::Instance) EliasController::Instance->PlayTheme("Menu", 1);
    DailyQuestManager::Instance().Initialize();
    FinishMenuTutorial();
    ShowWhetherGemsAreLeft();
}

// Who had come further before there was a tutorial needs none.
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

void ButtonControl::ShowWhetherGemsAreLeft() {
    WorldScreenController* home = WorldScreenController::Instance.Get();
    if (home && home->AdGemsButtonAnimator && IsSignedIn())
        home->AdGemsButtonAnimator->SetBool("AdGemsButtonScaleStart",
                                            DiamondMenuAdLimit.GetRemainingAds() > 0);
}

void ButtonControl::OnApplicationPause(bool isPaused) {
    if (isPaused) AnalyticsManager::LogEvent("on_application_pause");
}
