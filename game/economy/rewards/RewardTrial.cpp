#include "game/economy/rewards/RewardTrial.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/economy/rewards/ChestControllerAlternate.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/economy/shop/ShopReplies.h"
#include "game/items/ItemManager.h"

DESCRIBE(RewardTrial, Component, Give, ShowPack, BuyCommonCrate, BuyEpicCrate, BuyEpicCratePack,
         BuyLastCrate)

void RewardTrial::Give(int rewardType, int amount, std::string creditReason) {
    auto type = GenericRewardType(rewardType);
    GenericRewardManager::Instance->GiveReward(type, amount, creditReason);
    CoinAndDiamondScreen::Instance->Open(GenericRewardManager::IconOf(type),
                                         std::string(NameOf(type)), Text("x", amount), {}, true);
}

void RewardTrial::ShowPack() {
    std::vector<FlipRewards> cards;
    for (int id : {112, 903, 620}) {
        std::shared_ptr<Item> item = ItemManager::CreateItem(id);
        cards.push_back({item->GetIcon(), item->GetBackground(), item->_name, "x1"});
    }
    cards.push_back({"Gem", {}, "Gems", "x300"});
    cards.push_back({"TalentMaxHP", {}, "Tough", "Raises your max HP", true});
    CoinAndDiamondScreen::Instance->Open(cards);
}

static void Buy(const char* good, ChestType chest, int price, std::function<void()> buyAgain,
                GamesparksManager::ResponseHandler handler) {
    auto* screen = ChestControllerAlternate::Instance.Get();
    screen->SetChestType(chest);
    screen->SetCost(Text("X", price), {}, false);
    ChestControllerAlternate::OnOpenButtonClick = std::move(buyAgain);
    GamesparksManager::Instance.LogEventRequest("BUY_VIRTUAL_GOOD", "DATA",
                                                {{"VG_SHORT_CODE", good}}, std::move(handler));
}

void RewardTrial::BuyCommonCrate() {
    Buy(
        "VG_COMMON_CRATE", ChestType::COMMON, GamesparksData::GameSettingsGS.CommonCratePrice,
        [this] { BuyCommonCrate(); }, BuyCrateResponse);
}
void RewardTrial::BuyEpicCrate() {
    Buy(
        "VG_EPIC_CRATE", ChestType::EPIC, GamesparksData::GameSettingsGS.EpicCratePrice,
        [this] { BuyEpicCrate(); }, BuyCrateResponse);
}
void RewardTrial::BuyEpicCratePack() {
    Buy(
        "VG_EPIC_CRATE_PACK", ChestType::EPIC, GamesparksData::GameSettingsGS.EpicCratePackPrice,
        [this] { BuyEpicCratePack(); }, BuyCratePackResponse);
}
void RewardTrial::BuyLastCrate() {
    Buy(
        "VG_COMMON_CRATE", ChestType::COMMON, GamesparksData::GameSettingsGS.CommonCratePrice,
        [] {}, BuyCrateResponse);
}
