#include "game/economy/gifts/NewDailyGiftScreenControl.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/economy/gifts/DailyGiftReplies.h"
#include "game/economy/gifts/NewDailyGiftUI.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/equipment/NotificationManager.h"
#include "game/menu/ScreenLockTip.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PopupManager.h"
#include "game/services/Timer.h"

DESCRIBE(NewDailyGiftScreenControl, Component, _dailyGiftUI, _timerText, _closeButton, anywhere,
         OnDailyGiftClick, OnDailyGiftClickAutomatically, OnTapOutside)
STARTS_OVER(NewDailyGiftScreenControl, _dailyGiftPopupStarted)

using Codes = GamesparksShortCodes;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

// Gifts reward returning players, so there are none in the first session.
static bool IsReturningPlayer() {
    return IsSignedIn() && PlayerData.Session > 1;
}

void NewDailyGiftScreenControl::OnCreate() {
    if (!Instance) Instance = this;
}

void NewDailyGiftScreenControl::OnFirstFrame() {
    comesFromRun =
        GameSettings::HasPlayedGame;  // the flag stays set until the run's coins are counted
    popup = object->Get<CustomScreen>();
    popup->shown.Add(this, &NewDailyGiftScreenControl::OnShown);
    StartRoutine(UpdateTimerEverySecond());
    InitializeDailyGiftUI();
}

// Doesn't interrupt players between two runs: the gift waits behind its button. The second session
// is an exception, because the lesson that unlocks the gifts may only just have ended.
bool NewDailyGiftScreenControl::CheckForDailyGiftPopup() {
    if (Instance->comesFromRun && PlayerData.Session != 2) return false;
    bool isLearning =
        MenuTutorialEventController::GetTutorialStatus("EnableAllTopAndBottomIcons") == 0;
    if (_dailyGiftPopupStarted || !IsReturningPlayer() || isLearning ||
        !NotificationManager::Check_HasDailyGift())
        return false;
    PopupManager::Instance->ShowPopupOnly("DailyGiftScreen");
    Instance->ClaimOnAnyTap();
    return true;
}

void NewDailyGiftScreenControl::ClaimOnAnyTap() {
    IsDailyGiftShownAutomatically = true;
    _closeButton->SetActive(false);
    anywhere->SetActive(true);
}

void NewDailyGiftScreenControl::OnShown() {
    _dailyGiftPopupStarted = true;
    EnableCloseButton();
    InitializeDailyGiftUI();
    CanvasMotion::RiseInTurn(*_dailyGiftUI[0]->object->Parent());
}

void NewDailyGiftScreenControl::EnableCloseButton() {
    IsDailyGiftShownAutomatically = false;
    _closeButton->SetActive(true);
    anywhere->SetActive(false);
}

void NewDailyGiftScreenControl::OnTapOutside() {
    if (!IsDailyGiftShownAutomatically) popup->Close();
}

void NewDailyGiftScreenControl::InitializeDailyGiftUI() {
    auto& statuses = PlayerData.DailyGiftData.RewardUnlockStatus;
    for (size_t day = 0; day < std::min(_dailyGiftUI.size(), statuses.size()); ++day) {
        const auto& reward = GamesparksData::DailyGiftRewardsGS.at(int(day)).DayRewards;
        _dailyGiftUI[day]->InitializeDailyGiftUI(
            GenericRewardManager::IconOf(reward.DailyGiftRewardType), statuses[day], int(day) + 1,
            reward.Amount);
    }
    UpdateTimer();
}

// The next gift is due at the player's local midnight after the last one.
static int SecondsToNextGift() {
    int64_t last = PlayerData.DailyGiftData.RewardCollectTime;
    if (last == -1) return 0;
    int64_t left = ExtensionMethods::EndOfLocalDay(last) - GamesparksData::ServerTime;
    return int(std::max<int64_t>(left, 0) / 1000);
}

// Runs even while the popup is closed, because the badge on its button announces the next gift.
Routine NewDailyGiftScreenControl::UpdateTimerEverySecond() {
    while (true) {
        UpdateTimer();
        co_await Seconds(1);
    }
}

void NewDailyGiftScreenControl::UpdateTimer() {
    if (!IsSignedIn()) return;
    bool isReady = NotificationManager::Check_HasDailyGift();
    int seconds = isReady ? 0 : SecondsToNextGift();
    _timerText->color = Color::FromHex(seconds > 0 ? 0xDCE4FF : 0xFFE38A);
    if (seconds > 0) {
        Timer left(0, float(seconds / 3600), float(seconds / 60 % 60), float(seconds % 60));
        _timerText->SetText(
            StringExtension::Replace(LocalizationController::GetSingleText("Daily_Gift_Come_Back"),
                                     "#TIME#", left.LargestUnits()));
        return;
    }
    _timerText->SetText(LocalizationController::GetSingleText("Collect_Your_Reward"));
    const char* event = Codes::S_UNLOCK_NEXT_DAILY_GIFT;
    if (isReady) return;
    if (auto handler = GamesparksCommonRequests::BeginPurchase(event, DailyGiftResponse))
        GamesparksManager::Instance.LogEventRequest(event, std::move(handler));
}

void NewDailyGiftScreenControl::OnDailyGiftClick(int index) {
    auto& statuses = PlayerData.DailyGiftData.RewardUnlockStatus;
    bool isReady = size_t(index) < statuses.size() &&
                   statuses[size_t(index)] == DailyGiftRewardStatus::Unlocked;
    bool isBusy = isClaiming || GamesparksCommonRequests::IsBuying(Codes::S_CLAIM_DAILY_GIFT);
    if (isReady && !isBusy) StartRoutine(Claim(index));
}

void NewDailyGiftScreenControl::OnDailyGiftClickAutomatically() {
    if (!popup->IsScreenActive()) return;
    for (int day = 0; day < int(_dailyGiftUI.size()); ++day) OnDailyGiftClick(day);
}

// The player can leave the popup whatever the outcome.
Routine NewDailyGiftScreenControl::Claim(int index) {
    isClaiming = true;
    _dailyGiftUI[size_t(index)]->PutCheckmark();
    co_await Seconds(0.35f);
    isClaiming = false;
    EnableCloseButton();
    const char* event = Codes::S_CLAIM_DAILY_GIFT;
    if (!GamesparksManager::CanSend()) PopupManager::Instance->ShowConnectionLostNotification();
    auto handler = GamesparksCommonRequests::BeginPurchase(
        event, [self = Ref(this)](const BackendReply& reply) {
            ClaimDailyGiftResponse(reply);
            if (self && reply.HasErrors) self->InitializeDailyGiftUI();
        });
    if (handler)
        GamesparksManager::Instance.LogEventRequest(event, std::move(handler));
    else
        InitializeDailyGiftUI();
}

void NewDailyGiftScreenControl::PlayLastCollectedDailyGiftAnimation() {
    int day = PlayerData.DailyGiftData.NumberOfConsecutiveDays;
    auto cards = GiveDailyGiftReward(day > 0 ? day : int(_dailyGiftUI.size()));
    NotificationManager::RefreshAllNotifications();
    if (!cards.empty()) CoinAndDiamondScreen::Instance->Open(cards);
    StartRoutine(CloseAfterDelay());
}

Routine NewDailyGiftScreenControl::CloseAfterDelay() {
    co_await Seconds(1);
    if (popup->IsOpen()) popup->Close();
    InitializeDailyGiftUI();
}

// On the home page's gift button: a locked placeholder replaces it until the player's second
// session.
class DailyGiftButtonOffOn : public Component {
    Ref<ScreenLockTip> placeholder;

    void OnFirstFrame() override {
        if (!IsSignedIn() || IsReturningPlayer()) return;
        object->SetActive(false);
        placeholder->object->SetActive(true);
        placeholder->SetTip("Gift_Tomorrow");
    }
};
DESCRIBE(DailyGiftButtonOffOn, Component, placeholder)
