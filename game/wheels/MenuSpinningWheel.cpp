#include "game/wheels/MenuSpinningWheel.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasMotion.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/items/ItemManager.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RemainingAdsTexts.h"
#include "game/platform/RewardedAds.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuCover.h"
#include "game/services/PopupManager.h"

DESCRIBE(MenuSpinningWheel, Component, SpinWheel, StartSpinningButton, ButtonForAd, ButtonForGems,
         GoBackButton, doubled, SpinningWheelType, SpinWheelForAd, SpinTheWheelForGems,
         SpinTheWheelForEnergy, GoBack)

using Codes = GamesparksShortCodes;
using GamesparksData::UserData;

static constexpr int GemPrice = 30, EnergyPrice = 5;
static constexpr const char *GemReason = "Spinning Wheel", *EnergyReason = "SPINNING_WHEEL_MENU",
                            *RewardReason = "SPINNING_WHEEL_REWARDS";

// ---- Rewards ----

void MenuSpinningWheel::OnCreate() {
    object->Get<CustomScreen>()->shown.Add(this, &MenuSpinningWheel::OnShown);
}

void MenuSpinningWheel::OnEnable() {
    InGameEvents::OnMenuWheelPaid.Add(this, &MenuSpinningWheel::SpinTheWhell);
}
void MenuSpinningWheel::OnDisable() {
    InGameEvents::OnMenuWheelPaid.Remove(this, &MenuSpinningWheel::SpinTheWhell);
}

void MenuSpinningWheel::OnShown() {
    if (ListOfRewards.empty()) AskForRewards();
}

static bool IsOnline() {  // shows a notification if not
    if (GamesparksManager::CanSend()) return true;
    PopupManager::Instance->ShowConnectionLostNotification();
    return false;
}

void MenuSpinningWheel::SetUpRewardsList() {
    if (!ListOfRewards.empty()) return Show();
    if (!IsSignedIn() || TutorialManager::Instance || !IsOnline()) return;
    isOpening = true;
    AskForRewards();
}

void MenuSpinningWheel::Show() {
    PopupManager::Instance->ShowPopup(std::string(object->name));
}

void MenuSpinningWheel::GoBack() {
    PopupManager::Instance->HidePopup(std::string(object->name));
}

void MenuSpinningWheel::AskForRewards() {
    for (auto* text : Scenes::FindAll<RemainingAdsSpinningWheelText>()) text->UpdateText();
    int multiplier = MenuSpinningWheelAdLimit.GetRemainingAds() < 1 ? 2 : 1;
    std::vector<Reward> rewards = RewardsOf(SpinningWheelType, multiplier);
    auto blueprint = std::ranges::find(rewards, GenericRewardType::Blueprint, &Reward::RewardType);
    if (blueprint == rewards.end()) return;
    auto handler = GamesparksCommonRequests::BeginPurchase(
        Codes::S_GENERATE_SCROLL_AMOUNT,
        IfAlive(this, &MenuSpinningWheel::GenerateScrollsResponse));
    if (!handler) return;
    GamesparksManager::Instance.LogEventRequest(Codes::S_GENERATE_SCROLL_AMOUNT, "AMOUNT",
                                                blueprint->Ammount, std::move(handler));
    pendingRewards = std::move(rewards);
    _priceMultiplayer = multiplier;
}

void MenuSpinningWheel::GenerateScrollsResponse(const BackendReply& reply) {
    if (IsError(reply, "Menu spinning wheel Generate scrolls: ")) return;
    blueprints =
        ItemManager::ScrollsFromRecord(Read<GamesparksData::ScrollItemGS>(ResponseOf(reply)));
    ListOfRewards = std::move(pendingRewards);
    auto blueprint =
        std::ranges::find(ListOfRewards, GenericRewardType::Blueprint, &Reward::RewardType);
    blueprint->Ammount = blueprints->count;
    blueprint->Texture = blueprints->GetIcon();
    _rewardIndexToGive = PickReward(ListOfRewards, _rewardIndexToGive);
    SpinWheel->SetReawards(ListOfRewards, _rewardIndexToGive, true);
    doubled->SetActive(_priceMultiplayer == 2);
    if (std::exchange(isOpening, false)) Show();
    if (_ifButtonClicked) SpinTheWhell();
}

// ---- Payment ----

bool MenuSpinningWheel::IsPaying() {
    return GamesparksCommonRequests::IsBuying(GemReason) ||
           GamesparksCommonRequests::IsBuying(EnergyReason);
}

// One spin at a time, and none while the wheel is empty: then a tap requests the rewards again.
bool MenuSpinningWheel::CanStartPayment() {
    if (isWatching || isSpinning || IsPaying() || !IsOnline()) return false;
    if (ListOfRewards.empty()) AskForRewards();
    return !ListOfRewards.empty();
}

void MenuSpinningWheel::SpinWheelForAd() {
    if (CanStartPayment())
        isWatching =
            RewardedAds::Show(AdPlacementIds::MENU_SPINNING_WHEEL, MenuSpinningWheelAdLimit);
}

static void Pay(CurrencyType currency, int price, const char* reason,
                GamesparksManager::ResponseHandler handler) {
    GamesparksCommonRequests::DebitCurrency(
        currency, price, reason,
        GamesparksCommonRequests::BeginPurchase(reason, std::move(handler)));
}

void MenuSpinningWheel::SpinTheWheelForGems() {
    constexpr int lastGem = 1;  // can't be spent
    if (!CanStartPayment() || !EnsureCanPay(CurrencyType::Diamond, GemPrice + lastGem)) return;
    Pay(CurrencyType::Diamond, GemPrice, GemReason, [self = Ref(this)](const BackendReply& reply) {
        UserData::CreditDebitCurrencyResponse(reply);
        if (!reply.HasErrors && self) self->SpinTheWhell();
    });
}

void MenuSpinningWheel::SpinTheWheelForEnergy() {
    if (CanStartPayment() && EnsureCanPay(CurrencyType::Energy, EnergyPrice))
        Pay(CurrencyType::Energy, EnergyPrice, EnergyReason, UserData::MenuSpinningWheelResponse);
}

void MenuSpinningWheel::PrepareButtonForSpin() {
    isWatching = false;
    if (!IsSignedIn()) return;
    bool hasVideo = MenuSpinningWheelAdLimit.GetRemainingAds() > 0;
    ButtonForAd->SetActive(hasVideo);
    ButtonForGems->SetActive(!hasVideo);
}

// ---- The spin ----

void MenuSpinningWheel::OnFrame() {
    StartSpinningButton->SetActive(!isSpinning);
    GoBackButton->SetActive(!isSpinning && !isWatching && !IsPaying());
}

void MenuSpinningWheel::SpinTheWhell() {
    _ifButtonClicked = true;
    Show();
    if (!isSpinning && !ListOfRewards.empty()) StartRoutine(Spin());
}

Routine MenuSpinningWheel::Spin() {
    isWatching = _ifButtonClicked = false;
    isSpinning = true;
    SpinWheel->Spin();
    co_await NextFrame();  // lets the top bar show the payment

    // Granted at once, so that leaving now doesn't lose it; the top bar hides it until the end.
    MenuCover::IsMenuCovered.Hold(this);
    const Reward& won = ListOfRewards[size_t(_rewardIndexToGive)];
    Grant(won);
    while (SpinWheel->IsSpinning()) co_await NextFrame();
    co_await Seconds(0.5f);
    ShowCard(won);
    MenuCover::IsMenuCovered.LetGo(this);
    ListOfRewards.clear();

    co_await Seconds(0.3f);
    isSpinning = false;
    PrepareButtonForSpin();
    GamesparksManager::RunWhenOnline([self = Ref(this)] {
        if (self) self->AskForRewards();
    });
}

void MenuSpinningWheel::Grant(const Reward& reward) const {
    switch (reward.RewardType) {
        case GenericRewardType::Blueprint:
            return ItemManager::AddScrollToGamesparks(*blueprints);
        case GenericRewardType::ReviveRune:
            return GamesparksCommonRequests::CreditCurrency(CurrencyType::ReviveRune,
                                                            reward.Ammount, RewardReason,
                                                            UserData::CreditDebitCurrencyResponse);
        default:
            return GenericRewardManager::Instance->GiveReward(reward.RewardType, reward.Ammount,
                                                              RewardReason);
    }
}

void MenuSpinningWheel::ShowCard(const Reward& reward) const {
    if (reward.RewardType == GenericRewardType::Blueprint)
        return CoinAndDiamondScreen::ShowReward(blueprints->GetIcon(), blueprints->Name(),
                                                blueprints->count, blueprints->GetBackground());
    const char* name = reward.RewardType == GenericRewardType::Coin      ? "Shop_Gold"
                       : reward.RewardType == GenericRewardType::Diamond ? "Shop_Gems"
                                                                         : "ReviveRune";
    CoinAndDiamondScreen::ShowReward(GenericRewardManager::IconOf(reward.RewardType),
                                     LocalizationController::GetSingleText(name), reward.Ammount);
}
