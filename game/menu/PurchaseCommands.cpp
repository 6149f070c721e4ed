// The menu's buttons that sell something, or give it away for a video.
#include "engine/Describe.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/platform/AdLimits.h"
#include "game/platform/RewardedAds.h"
#include "game/platform/WatchAdGemsPopup.h"
#include "game/progression/NewTalentScreenControl.h"
#include "game/progression/TalentHightlighter.h"
#include "game/services/InGameEvents.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/skills/TalentManager.h"

DESCRIBE_MORE(ButtonControl, OnBuyEnergyButtonClick, OnTicketDailyShopClick,
              OnReviveRuneDailyShopClick, OnCommonItemRewardClick, OnTalentLevelUpClick,
              OnEnergyAdButtonClick, OnShowGemAdButtonClick, FreeMaterialsRewarded,
              FreeGemsRewarded)

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;
using GamesparksData::UserData;

void ButtonControl::OnBuyEnergyButtonClick(bool buy) {
    if (!IsSignedIn()) return;
    if (!buy) return PopupManager::Instance->HideAllPopups();
    auto [amount, price] = *GameSettingsGS.EnergyPrices.begin();
    if (!EnsureCanBuyForGems(price)) return;
    GamesparksCommonRequests::BuyForDiamonds(price, CurrencyType::Energy, amount,
                                             "ENERGY_BOUGHT_WITH_DIAMONDS",
                                             EnergyBuyResponseCallback);
}

void ButtonControl::EnergyBuyResponseCallback(const BackendReply& reply) {
    if (IsError(reply, "Buy energy: ")) return;
    const Json& balances = ResponseOf(reply);
    PlayerData.Diamonds = GetRequired(balances, "currency1").Int();
    PlayerData.Coins = GetRequired(balances, "currency2").Int();
    PlayerData.Energy = GetRequired(balances, "currency3").Int();
    if (PopupManager::Instance) PopupManager::Instance->HideAllPopups();
    CoinAndDiamondScreen::ShowReward("Energy", LocalizationController::GetSingleText("Shop_Energy"),
                                     GameSettingsGS.EnergyPrices.begin()->first);
}

static void BuyInDailyShop(const std::map<int, int>& prices, CurrencyType currency,
                           GenericRewardType reward, const char* reason) {
    if (!IsSignedIn()) return;
    auto [amount, price] = *prices.begin();
    if (!EnsureCanBuyForGems(price)) return;
    auto onPaid = [reward, amount = amount](const BackendReply& reply) {
        UserData::CreditDebitCurrencyResponse(reply);
        if (!reply.HasErrors)
            CoinAndDiamondScreen::ShowReward(
                GenericRewardManager::IconOf(reward),
                LocalizationController::GetSingleText(std::string(NameOf(reward))), amount);
    };
    if (GamesparksCommonRequests::BuyForDiamonds(price, currency, amount, reason, onPaid))
        InGameEvents::DailyShopPurchaseMade();
}

void ButtonControl::OnTicketDailyShopClick() {
    BuyInDailyShop(GameSettingsGS.DailyShopTicketPrices, CurrencyType::Ticket,
                   GenericRewardType::Ticket, "BOUGHT TICKET");
}
void ButtonControl::OnReviveRuneDailyShopClick() {
    BuyInDailyShop(GameSettingsGS.DailyShopRunePrices, CurrencyType::ReviveRune,
                   GenericRewardType::ReviveRune, "BOUGHT REVIVE RUNES");
}

void ButtonControl::OnCommonItemRewardClick() {
    if (!IsSignedIn() || !EnsureCanBuyForGems(GameSettingsGS.CommonItemPrice)) return;
    const char* event = GamesparksShortCodes::S_GENERATE_COMMON_ITEM;
    if (auto handler = GamesparksCommonRequests::BeginPurchase(event, ItemRewardResponse))
        GamesparksManager::Instance.LogEventRequest(event, std::move(handler));
}

void ButtonControl::ItemRewardResponse(const BackendReply& reply) {
    if (IsError(reply, "Buy common item: ")) return;
    GamesparksData::InventoryItem record;
    if (!ReadRecord(record, ResponseOf(reply))) return;
    std::shared_ptr<Item> item = ItemManager::ItemFromRecord(record);
    if (!item || !ItemManager::Instance) return;
    ItemManager::Instance->AddItem(*item);
    PlayerData.Diamonds -= GameSettingsGS.CommonItemPrice;
    CoinAndDiamondScreen::ShowReward(item->GetIcon(), item->Name(), 1,
                                     ItemManager::RarityBackground(item->_rarity));
}

void ButtonControl::OnTalentLevelUpClick() {
    std::optional<int> price = TalentManager::NextPrice();
    if (!price || !TalentManager::HasUnspentPoint() || TalentManager::IsBuying()) return;
    if (TalentHightlighter::Instance->IsAnimationStarted) return;
    if (!EnsureCanBuy(CurrencyType::Coins, *price)) return;
    NewTalentScreenControl::Instance->AcquireTalent();
    Sound::Play("TalentLevelUp");
}

// ---- Videos ----

void ButtonControl::OnEnergyAdButtonClick() {
    RewardedAds::Show(AdPlacementIds::ENERGY_REWARD, EnergyAdLimit);
}
void ButtonControl::OnShowGemAdButtonClick() {
    RewardedAds::Show(AdPlacementIds::FREEGEMS_REWARD, DiamondMenuAdLimit);
}
void ButtonControl::FreeMaterialsRewarded() {
    RewardedAds::Show(AdPlacementIds::FREEMATERIALS_REWARD, MaterialsAdLimit);
}

void ButtonControl::FreeGemsRewarded() {
    PopupManager::Instance->ShowPopup("AdGemsPopup");
    if (!WatchAdGemsPopup::Instance) return;
    auto text = LocalizationController::GetSingleText;
    WatchAdGemsPopup::Instance->InitializeAdGemsPopup(text("Free_Gems"), text("WatchAd_Free_Gems"),
                                                      DiamondMenuAdLimit.RemainingText());
}
