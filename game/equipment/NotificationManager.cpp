#include "game/equipment/NotificationManager.h"

#include "engine/Scenes.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/equipment/ItemTiles.h"
#include "game/items/ItemManager.h"
#include "game/services/UINotification.h"
#include "game/skills/TalentManager.h"

using GamesparksData::PlayerData;

static constexpr int ItemsPerFusion = 3;

void NotificationManager::RefreshAllNotifications() {
    UINotification::RefreshAll();
}

static std::vector<std::shared_ptr<EquipableItem>> OwnedItems() {
    std::vector<std::shared_ptr<EquipableItem>> owned;
    if (!ItemManager::Instance) return owned;
    for (auto& item : ItemManager::Instance->itemsInInventory)
        if (auto equipable = std::dynamic_pointer_cast<EquipableItem>(item))
            owned.push_back(equipable);
    return owned;
}

bool NotificationManager::IsItemEquiped(const UI_Item& tile) {
    return IsSignedIn() && ItemManager::Instance && tile.item &&
           ItemManager::Instance->FindEquipped(tile.item->LocalID);
}

bool NotificationManager::Check_HasItemsToEquip() {
    return IsSignedIn() && std::ranges::any_of(OwnedItems(), [](auto& item) {
               return !ItemManager::Instance->FindEquipped(item->itemEquipmentType);
           });
}

bool NotificationManager::Check_CanFuse(const EquipableItem& item) {
    return item._rarity <= ItemRarity::EPIC &&
           std::ranges::count_if(OwnedItems(), [&](auto& other) {
               return other->ID == item.ID && other->_rarity == item._rarity;
           }) >= ItemsPerFusion;
}

bool NotificationManager::Check_HasAnyItemsToFuse() {
    return std::ranges::any_of(OwnedItems(), [](auto& item) { return Check_CanFuse(*item); });
}

bool NotificationManager::Check_CanUpgradeItem(const EquipableItem& item) {
    if (!IsSignedIn() || !ItemManager::Instance) return false;
    auto* price = ItemManager::UpgradePrice(item);
    return price && ItemManager::Instance->ScrollCount(item.itemEquipmentType) >= price->Scrolls;
}

bool NotificationManager::Check_HasItemsToUpgrate() {
    return ItemManager::Instance &&
           std::ranges::any_of(ItemManager::Instance->equippedItems,
                               [](auto& item) { return Check_CanUpgradeItem(*item); });
}

static int CountKeys(CrateType type) {
    if (!IsSignedIn()) return 0;
    auto key = std::ranges::find(PlayerData.CrateKeys, type, &GamesparksData::CrateKey::CrateType);
    return key == PlayerData.CrateKeys.end() ? 0 : std::max(key->Amount, 0);
}

int NotificationManager::Check_HasCommonChestsToOpen() {
    return CountKeys(CrateType::Common);
}
int NotificationManager::Check_HasEpicChestsToOpen() {
    return CountKeys(CrateType::Epic);
}

int NotificationManager::Check_HasEpicPackChestsToOpen() {
    int price = GamesparksData::GameSettingsGS.EpicCratePackPrice;
    return IsSignedIn() && price > 0 ? PlayerData.Diamonds / price : 0;
}

bool NotificationManager::Check_HasFreeCrate() {
    return IsSignedIn() &&
           std::ranges::any_of(PlayerData.CrateKeys, [](auto& key) { return key.Amount > 0; });
}

bool NotificationManager::Check_HasTalentsAvailable() {
    return TalentManager::HasUnspentPoint();
}

// Checks the data, because the map only knows the rewards that are in view.
bool NotificationManager::Check_HasUnclamedRewards() {
    return IsSignedIn() && std::ranges::any_of(GamesparksData::ChapterDataGS, [](auto& chapter) {
               int topStage = GamesparksData::UserData::GetTopStage(chapter.first);
               return std::ranges::any_of(chapter.second.RewardItems, [topStage](auto& reward) {
                   return topStage >= reward.stage &&
                          !PlayerPrefsManager::Instance.ContainsReward(reward.RewardID);
               });
           });
}

bool NotificationManager::Check_HasDailyGift() {
    auto& days = PlayerData.DailyGiftData.RewardUnlockStatus;
    return IsSignedIn() && std::ranges::find(days, DailyGiftRewardStatus::Unlocked) != days.end();
}
