#include "game/economy/gifts/ChapterRewards.h"

#include "engine/Describe.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/records/Levels.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/items/ItemManager.h"
#include "game/services/LocalizationController.h"

DESCRIBE(MapReward, void)
DESCRIBE(CurrencyMapReward, MapReward, Value)
DESCRIBE(CoinReward, CurrencyMapReward)
DESCRIBE(DiamondsReward, CurrencyMapReward)
DESCRIBE(EnergyMapReward, CurrencyMapReward)
DESCRIBE(ItemMapReward, MapReward, ItemID, Count)
DESCRIBE(ChestMapReward, MapReward, chestContents)
DESCRIBE(ChapterRewards, void, RewardID, mapRewards, stage)

void CurrencyMapReward::Take(const std::string& id) const {
    GamesparksCommonRequests::CreditCurrency(
        currency, Value, reason, GamesparksData::UserData::CreditDebitCurrencyResponse, id);
}
std::vector<FlipRewards> CurrencyMapReward::GetUIInfo() const {
    return {{icon, {}, LocalizationController::GetSingleText(name), Text("x", Value)}};
}

std::shared_ptr<Item> ItemMapReward::MakeItem() const {
    std::shared_ptr<Item> item = ItemManager::CreateItem(ItemID);
    if (item) item->Initialize(Count);
    return item;
}
void ItemMapReward::Take(const std::string& id) const {
    std::shared_ptr<Item> item = MakeItem();
    if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(item))
        ItemManager::AddScrollToGamesparks(*scroll, id);
    else if (item)
        item->PickUp();
}
std::vector<FlipRewards> ItemMapReward::GetUIInfo() const {
    std::shared_ptr<Item> item = MakeItem();
    if (!item) return {};
    bool isBlueprint = std::dynamic_pointer_cast<ScrollItem>(item) != nullptr;
    std::string description =
        Text(LocalizationController::GetSingleText("Receive"), " ", item->Name());
    return {{item->GetIcon(), item->GetBackground(), item->Name(),
             isBlueprint ? Text("x", Count) : description, true}};
}

void ChestMapReward::Take(const std::string& id) const {
    for (size_t i = 0; i < chestContents.size(); ++i) chestContents[i]->Take(Text(id, "/", i));
}
std::vector<FlipRewards> ChestMapReward::GetUIInfo() const {
    std::vector<FlipRewards> cards;
    for (auto& reward : chestContents)
        std::ranges::copy(reward->GetUIInfo(), std::back_inserter(cards));
    return cards;
}
