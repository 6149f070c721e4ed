// From the Play button into a run. The energy is paid first; the first level opens only once the
// backend has confirmed the payment.
#include "engine/Preferences.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/items/PlayerItemController.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/PowerUpControlUI.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "game/services/Utility.h"
#include "game/stage/LootDropController.h"
#include "game/stage/RunReport.h"
#include "game/stage/SavedRun.h"
#include "game/stage/SceneControl.h"

using Codes = GamesparksShortCodes;
using GamesparksData::ChapterDataGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

static constexpr int PlayEnergyCost = 5;
static constexpr float LongestWait = 10;  // seconds to wait for the backend's answer

// Players who aren't signed in can't buy anything, and start at once.
void ButtonControl::ShowPowerupsPopup() {
    if (!IsSignedIn()) return OnPlayButtonClick();
    if (std::exchange(_onShowPoerupClick, true)) return;
    Utility::Delay([this] { _onShowPoerupClick = false; }, 0.2f, this);
    if (EnsureCanPay(CurrencyType::Energy, PlayEnergyCost))
        PopupManager::Instance->ShowPopup("PowerUpPopup");
}

void ButtonControl::ChooseChapterRun() {
    GameSettings::ResetRunSettings();
    if (IsSignedIn() && !PlayerData.HasFinishedTutorial &&
        Preferences::GetInt("PlayMenuTutorial", -1) == -1)
        Preferences::SetInt("PlayMenuTutorial", 1);
}

void ButtonControl::OnPlayButtonClick() {
    if (_onPlayButtonClicked) return;
    GameSettings::HasPlayedGame = true;
    if (auto& lessons = MenuTutorialManagerFreedom::Instance)
        lessons->DisableArrowOnPlayButtonClick();
    ChooseChapterRun();
    if (IsSignedIn()) {
        PlayerItemController::SendLoadout();
        if (!EnsureCanPay(CurrencyType::Energy, PlayEnergyCost)) return;
    }
    FadeOut([this] { SendPlayRequest(); });
}

void ButtonControl::FadeOut(std::function<void()> then) {
    _onPlayButtonClicked = true;
    GameSettings::DisableMapDragAndTap.Hold(this);
    MenuFade::Instance->SetCallback(std::move(then));
    MenuFade::Instance->StartFadeIn();
}

void ButtonControl::SendPlayRequest() {
    if (!IsSignedIn()) return StartRun();
    if (!GamesparksManager::CanSend()) return ReturnToMenu(false);
    RunReport::ResendPending();  // must come first: the new run closes the last one's report
    SavedRun::GiveBackEntry();
    int launch = ++launches;
    StartRoutine(GiveUp(launch));
    GamesparksCommonRequests::DebitCurrency(
        CurrencyType::Energy, PlayEnergyCost, "PLAY",
        [self = Ref(this), launch](const BackendReply& reply) {
            bool isAwaited = self && self->_onPlayButtonClicked && self->launches == launch;
            if (isAwaited) return self->PlayResponseCallback(reply);
            UserData::CreditDebitCurrencyResponse(reply);  // too late to play, but it was paid
        },
        SavedRun::Begin(GameSettings::ChapterToPlayID));
}

Routine ButtonControl::GiveUp(int launch) {
    co_await Seconds(LongestWait);
    if (_onPlayButtonClicked && launches == launch) ReturnToMenu(false);
}

void ButtonControl::ReturnToMenu(bool lacksCurrency) {
    _onPlayButtonClicked = false;
    GameSettings::DisableMapDragAndTap.LetGo(this);
    MenuFade::Instance->FadeBack();
    PopupManager::Instance->HideAllPopups();
    if (lacksCurrency) return PopupManager::Instance->ShowPopup("EnergyPopup");
    PopupManager::Instance->ShowConnectionLostNotification();
}

void ButtonControl::PlayResponseCallback(const BackendReply& reply) {
    if (IsError(reply, "<color=red>")) {
        SavedRun::Forget();
        return ReturnToMenu(reply.Errors["CURRENCY_AMMOUNT_ERROR: "].Text() ==
                            "INSUFFICIENT_CURRENCY");
    }
    SavedRun::ConfirmPayment();
    if (GameSettings::ChapterToPlayID == 2 &&
        Preferences::GetInt("Finished_onboarding_menu") == 0) {
        AnalyticsManager::LogEvent("onboarding_complete");
        Preferences::SetInt("Finished_onboarding_menu", 1);
    }
    UserData::CreditDebitCurrencyResponse(reply);
    InGameEvents::RegularModeStarted(GameSettings::ChapterToPlayID);
    StartRun();
}

static void RequestOnboardingLoot(int plays) {
    GamesparksManager::Instance.LogEventRequest(Codes::S_GET_ONBOARDING_ITEMS, "PLAY_COUNT",
                                                plays + 1, LootDropController::LootDropResponse);
}

void ButtonControl::RequestLoot() {
    const auto& [items, scrolls] = PlayerData.LootDrop;
    if (!items.empty() && !scrolls.empty()) return LootDropController::ConfigureLootDropList();
    GamesparksManager::Instance.LogEventRequest("LOOT_DROP_V3",
                                                LootDropController::LootDropResponse);
}

void ButtonControl::PrepareChapterRun() {
    auto chapter = ChapterDataGS.find(GameSettings::ChapterToPlayID);
    const auto& data = chapter == ChapterDataGS.end() ? offlineChapter : chapter->second;
    SceneControl::Instance->PrepareRun({.levels = data.Levels,
                                        .frame = data.LevelFrameConfig,
                                        .poolTag = data.PoolTag,
                                        .levelUps = data.CharacterLevelUpID,
                                        .enemyDamage = data.EnemyDamage,
                                        .isChapter = true});
}

void ButtonControl::StartRun() {
    PrepareChapterRun();
    bool isPastFirstRoom = SavedRun::Resume();
    PowerUpControlUI::ResetPowerups();
    SceneControl::Instance->LoadScene();
    if (IsSignedIn() && !isPastFirstRoom) {
        AnalyticsManager::LogEvent("battle_chapter_start");
        int plays = UserData::GetTotalPlaycount();
        if (!TutorialManager::Instance) plays < 4 ? RequestOnboardingLoot(plays) : RequestLoot();
    }
    _onPlayButtonClicked = false;
}
