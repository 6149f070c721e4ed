#include "game/menu/ButtonControl.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/shop/StarterPackPopup.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/menu/WorldScreenController.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/platform/AdLimits.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/IAPManager.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/services/EliasController.h"
#include "game/services/PopupManager.h"
#include "game/stage/RunReport.h"

DESCRIBE(ButtonControl, Component, offlineChapter, ShowPowerupsPopup, OnPlayButtonClick,
         OnBossHuntClick, OnContinuePlayButtonClick)

using GamesparksData::PlayerData;

void ButtonControl::OnFirstFrame() {
    CharacterSelectPopup::PlayAsStoredHero();
    RunReport::SendAgain();
    ChangeNamePopup::CheckNameAvailabiltyTutorial();  // for whom the boot camp's end was too early
    if (EliasController::Instance) EliasController::Instance->PlayTheme("Menu", 1);
    DailyQuestManager::Instance().Initialize();
    PopupManager::Instance->StartRoutine(PopupManager::Instance->CheckForEnergyPopup());
    FinishMenuTutorial();
    ShowWhetherGemsAreLeft();
    StartRoutine(DelayRateUsPopup());
    StartRoutine(DelayStarterPackOffer());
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

// Once, and only those who have come back and have seen the first offer.
Routine ButtonControl::DelayRateUsPopup() {
    co_await Seconds(0.5f);
    bool mayAsk = IsSignedIn() && Preferences::GetInt("SHOW_STARTER_PACK", -1) == 1 &&
                  Preferences::GetInt("RateUsCounter", -1) > 1 &&
                  Preferences::GetInt("DontShowRateUs", -1) == -1;
    if (!mayAsk) co_return;
    co_await Until(&PopupManager::IsPlayerAtHome);
    Preferences::SetInt("DontShowRateUs", 1);
    PopupManager::Instance->ShowPopup("RateUsPopup");
}

static bool IsStarterPackDue() {
    constexpr int finished = 2;
    return IsSignedIn() && GamesparksData::GameSettingsGS.ShowStarterPack &&
           Preferences::GetInt("SHOW_STARTER_PACK", -1) == -1 &&
           Preferences::GetInt("UITutorial BlueprintTutorial") < finished &&
           GamesparksData::UserData::GetTotalPlaycount() >= 3 && !PlayerData.Scrolls.empty() &&
           PlayerData.Inventory.size() >= 2;
}

// Once, to beginners who know by now what it is good for.
Routine ButtonControl::DelayStarterPackOffer() {
    co_await Seconds(0.5f);
    if (!IsStarterPackDue()) co_return;
    co_await Until(&PopupManager::IsPlayerAtHome);
    Preferences::SetInt("SHOW_STARTER_PACK", 1);
    if (PlayerData.HasPurchasedStarterPack) co_return;
    if (IAPManager::IsInitialized()) {
        PopupManager::Instance->ShowPopup("StarterPackPopup");
        // Whoever closes the game now finds it in the shop next time.
        GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_SET_STARTER_PACK_TIMER);
    } else {
        Scenes::FindFirst<StarterPackPopup>(true)->OnXButtonClick();
    }
}

void ButtonControl::OnApplicationPause(bool isPaused) {
    if (isPaused) AnalyticsManager::LogEvent("on_application_pause");
}
