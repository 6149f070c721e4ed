// Starting the boss hunt, and resuming an unfinished run.
#include "engine/Scenes.h"
#include "engine/canvas/Rect.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/menu/ButtonControl.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/modes/BossHuntButton.h"
#include "game/modes/BossHuntInitializer.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/progression/ChallengesPopup.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "game/stage/Chapters.h"
#include "game/stage/SavedRun.h"

using GamesparksData::PlayerData;
using GamesparksData::UserData;

static void ShowTipAboveHuntButton(const std::string& text) {
    auto* button = Scenes::FindFirst<BossHuntButton>();
    if (button && ScreenLockInfoBox::Instance)
        ScreenLockInfoBox::Instance->SetTextAndPosition(text, *Rect::Of(*button->object), 120);
}

void ButtonControl::OnBossHuntClick() {
    if (_onPlayButtonClicked) return;
    if (!BossHuntUnlock::IsUnlocked)
        return ShowTipAboveHuntButton(
            StringExtension::Replace(LocalizationController::GetSingleText("Unlock_Hunt"),
                                     "#NUMBER#", Text(ChapterNumber(FirstPlayableChapter))));
    int plays = PlayerData.BossHuntData.PlayCount;
    if (!IsSignedIn() || plays > 1) {
        auto* button = Scenes::FindFirst<BossHuntButton>();
        return ShowTipAboveHuntButton(LocalizationController::GetSingleText("Available_In") + " " +
                                      (button ? button->GetRemainingTime() : ""));
    }
    bool isFree = plays == 0;  // the first hunt of the day
    if (!isFree &&
        !EnsureCanPay(CurrencyType::Energy, GamesparksData::GameSettingsGS.BossHuntPrice))
        return;
    GameSettings::GameState = GameState::SinglePlayer;
    BossHuntInitializer::InitializeBossHunt();
    FadeOut([this] { SendRequestForBossHunt(); });
}

void ButtonControl::SendRequestForBossHunt() {
    if (!GamesparksManager::CanSend()) return ReturnToMenu(false);
    int launch = ++launches;
    StartRoutine(GiveUp(launch));
    SavedRun::GiveBackEntry();
    SavedRun::BeginOtherMode();
    GamesparksManager::Instance.LogEventRequest(
        "PLAY_BOSS_HUNT", [self = Ref(this), launch](const BackendReply& reply) {
            // A late reply still counts, because the hunt has been paid for. Once another run has
            // been requested, the hunt is refunded instead.
            if (!self || self->launches != launch || ChallengesPopup::IsEntering()) return;
            BossHuntInitializer::BossHuntPlayResponse(reply);
            if (!reply.HasErrors) return;
            SavedRun::Forget();
            self->ReturnToMenu(reply.Errors["ERROR"].Text() == "INSUFFICIENT CURRENCY");
        });
}

void ButtonControl::OnContinuePlayButtonClick(bool loadProgress) {
    if (_onPlayButtonClicked) return;
    std::optional<RunProgress> run = SavedRun::FindResumable();
    if (!loadProgress) SavedRun::End();
    if (!loadProgress || !run) return PopupManager::Instance->HideAllPopups();
    GameSettings::ChapterToPlayID = run->Chapter;
    ChooseChapterRun();
    bool isPaid = run->PaymentID.empty();
    FadeOut([this, isPaid] { isPaid ? StartRun() : SendPlayRequest(); });
}
