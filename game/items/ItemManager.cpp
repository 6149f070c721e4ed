#include "game/items/ItemManager.h"

#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/StartOver.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/Replies.h"
#include "game/services/UINotification.h"

using GamesparksData::PlayerData;
using GamesparksData::UserData;

DESCRIBE(ItemManager, Component, ScrollBackground)
STARTS_OVER(ItemManager, playthroughPickedUpLoot)

void ItemManager::OnCreate() {
    if (!Instance) Instance = this;
    DataLoader::OnLoaded.Add(this, &ItemManager::DataLoaded);
    GetSavedItems();
}

void ItemManager::OnFrame() {
    if (Developer::KeyWentDown(Key::A))
        if (std::shared_ptr<ScrollItem> scroll = RandomScroll())
            playthroughPickedUpLoot.push_back(scroll);
}

bool ItemManager::GetSavedItems() {
    bool isLoaded = !GamesparksData::ItemDataGS.empty();
    if (!IsSignedIn() || !isLoaded) return false;
    itemsInInventory.clear();
    equippedItems.clear();
    scrollItems.clear();
    for (const GamesparksData::InventoryItem& record : PlayerData.Inventory)
        if (std::shared_ptr<Item> item = ItemFromRecord(record)) itemsInInventory.push_back(item);
    for (const std::string& localID : PlayerData.Loadout) {
        auto found =
            std::ranges::find(itemsInInventory, localID, [](auto& item) { return item->LocalID; });
        if (found == itemsInInventory.end()) continue;
        auto item = std::dynamic_pointer_cast<EquipableItem>(*found);
        if (item && !FindEquipped(item->itemEquipmentType)) equippedItems.push_back(item);
    }
    for (const GamesparksData::ScrollItemGS& record : PlayerData.Scrolls) {
        if (record.Count < 1) continue;  // used up
        auto scroll = std::dynamic_pointer_cast<ScrollItem>(CreateItem(record.ID));
        if (!scroll) continue;
        scroll->count = record.Count;
        AddScrollDontCopy(scroll, false);
    }
    return _areItemsLoaded = true;
}

static std::string NewLocalID() {
    std::string bytes;
    for (int i = 0; i < 16; ++i) bytes += char(Chance().Range(0, 256));
    std::string id = ToHex(bytes);
    for (int dash : {8, 13, 18, 23}) id.insert(size_t(dash), "-");
    return id;
}

void ItemManager::AddItem(const Item& item) {
    std::shared_ptr<Item> copy = item.GetCopy();
    if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(copy)) {
        AddScrollDontCopy(scroll, false);
    } else {
        do {  // games with the same seed generate the same IDs
            copy->LocalID = NewLocalID();
        } while (std::ranges::any_of(
            itemsInInventory, [&copy](auto& owned) { return owned->LocalID == copy->LocalID; }));
        itemsInInventory.push_back(copy);
        GamesparksData::InventoryItem record{copy->ID, copy->LocalID, copy->itemLevel,
                                             copy->itemEquipmentType};
        GamesparksManager::Instance.LogEventRequest(
            "DT_ADD_TO_INVENTORY", "ITEM", WriteRecord(record).Write(), AddToInventoryResponse);
        OnItemFound.Raise();
    }
    OnItemsChanged.Raise();
    UINotification::RefreshAll();
}

void ItemManager::AddItemNoGamesparks(const std::shared_ptr<Item>& item, bool refreshGrid) {
    if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(item)) {
        AddScrollDontCopy(scroll, true);
    } else {
        itemsInInventory.push_back(item);
        OnItemGranted.Raise();
    }
    if (refreshGrid) OnItemsChanged.Raise();
}

void ItemManager::AddScrollDontCopy(const std::shared_ptr<ScrollItem>& scrollItem, bool overwrite) {
    if (!overwrite) scrollItem->count = std::max(scrollItem->count, 1);
    if (std::shared_ptr<ScrollItem> stack = FindScrolls(scrollItem->itemEquipmentType))
        stack->count = scrollItem->count + (overwrite ? 0 : stack->count);
    else
        scrollItems.push_back(scrollItem);
}

void ItemManager::AddScrollToGamesparks(const ScrollItem& scroll, const std::string& id) {
    GamesparksData::ScrollItemGS record{scroll.ID, scroll.count, scroll.itemEquipmentType};
    Json data = WriteRecord(record);
    if (!id.empty()) data["CREDIT_ID"] = id;  // keeps a repeated request from paying twice
    GamesparksManager::Instance.LogEventRequest("DT_ADD_SCROLLS", "SCROLL_JSON", data.Write(),
                                                AddScrollsResponse);
}

void ItemManager::RemoveItem(const std::shared_ptr<Item>& item) {
    std::erase(equippedItems, item);
    std::erase(itemsInInventory, item);
}

// ---- Replies from the backend ----

std::shared_ptr<Item> ItemManager::AddFromRecord(const GamesparksData::InventoryItem& record,
                                                 bool refreshGrid) {
    std::shared_ptr<Item> item = ItemFromRecord(record);
    if (item && Instance) Instance->AddItemNoGamesparks(item, refreshGrid);
    return item;
}

std::shared_ptr<ScrollItem> ItemManager::ScrollsFromRecord(
    const GamesparksData::ScrollItemGS& record) {
    auto scroll = std::dynamic_pointer_cast<ScrollItem>(CreateItem(record.ID));
    if (!scroll) throw JsonError(Text("item ", record.ID, " is no blueprint"));
    scroll->count = record.Count;
    return scroll;
}

std::shared_ptr<Item> ItemManager::AddFromRecord(const GamesparksData::ScrollItemGS& record,
                                                 bool refreshGrid) {
    std::shared_ptr<ScrollItem> scroll = ScrollsFromRecord(record);
    if (Instance) Instance->AddItemNoGamesparks(scroll, refreshGrid);
    return scroll;
}

// Items that the new profile lacks are kept until the next sign-in, which reads them all again.
void ItemManager::SyncWithProfile() {
    if (!Instance) return;
    Instance->scrollItems.clear();
    auto& items = Instance->itemsInInventory;
    for (const GamesparksData::InventoryItem& record : PlayerData.Inventory) {
        auto isSame = [&](auto& item) { return item->LocalID == record.LocalID; };
        if (std::ranges::none_of(items, isSame)) AddFromRecord(record, true);
    }
    for (const GamesparksData::ScrollItemGS& record : PlayerData.Scrolls)
        AddFromRecord(record, true);
}

// Only updates the profile: AddItem has already added the item here.
void ItemManager::AddToInventoryResponse(const BackendReply& reply) {
    if (IsError(reply, "<color=red>AddToInventoryResponse: ")) return;
    PlayerData.Inventory.push_back(Read<GamesparksData::InventoryItem>(ResponseOf(reply)));
    UINotification::RefreshAll();
}

void ItemManager::AddScrollsResponse(const BackendReply& reply) {
    if (IsError(reply, "Add scrolls response error: ")) return;
    PlayerData.Scrolls.clear();
    for (const Json& entry : ResponseOf(reply).Items()) {
        PlayerData.Scrolls.push_back(Read<GamesparksData::ScrollItemGS>(entry));
        AddFromRecord(PlayerData.Scrolls.back(), true);
    }
    OnItemsChanged.Raise();
    UINotification::RefreshAll();
}

template <class Kind>
static std::shared_ptr<Kind> FindIn(const std::vector<std::shared_ptr<Kind>>& items,
                                    auto isWanted) {
    auto found = std::ranges::find_if(items, isWanted);
    return found == items.end() ? nullptr : *found;
}
std::shared_ptr<EquipableItem> ItemManager::FindEquipped(const std::string& localID) const {
    return FindIn(equippedItems, [&](auto& item) { return item->LocalID == localID; });
}
std::shared_ptr<EquipableItem> ItemManager::FindEquipped(ItemEquipmentType slot) const {
    return FindIn(equippedItems, [&](auto& item) { return item->itemEquipmentType == slot; });
}
std::shared_ptr<ScrollItem> ItemManager::FindScrolls(ItemEquipmentType slot) const {
    return FindIn(scrollItems, [&](auto& item) { return item->itemEquipmentType == slot; });
}

int ItemManager::ScrollCount(ItemEquipmentType slot) const {
    std::shared_ptr<ScrollItem> scrolls = FindScrolls(slot);
    return scrolls ? scrolls->count : 0;
}

std::shared_ptr<ScrollItem> ItemManager::RandomScroll() {
    std::vector<std::shared_ptr<ScrollItem>> scrolls;
    for (auto& [id, item] : GamesparksData::ItemDataGS)
        if (auto scroll = std::dynamic_pointer_cast<ScrollItem>(item)) scrolls.push_back(scroll);
    if (scrolls.empty()) return nullptr;
    return std::static_pointer_cast<ScrollItem>(Chance().Pick(scrolls)->GetCopy());
}

std::shared_ptr<Item> ItemManager::CreateItem(int id) {
    auto kind = GamesparksData::ItemDataGS.find(id);
    if (kind != GamesparksData::ItemDataGS.end()) return kind->second->GetCopy();
    LogError("ITEM KEY MISSING: ", id);
    return nullptr;
}

std::shared_ptr<Item> ItemManager::ItemFromRecord(const GamesparksData::InventoryItem& record) {
    std::shared_ptr<Item> item = CreateItem(record.ID);
    if (!item) return nullptr;
    item->LocalID = record.LocalID;
    item->Initialize(record.Level);
    return item;
}

SpriteName ItemManager::RarityBackground(ItemRarity rarity) {
    static constexpr const char* names[] = {"ItemCommon", "ItemRare", "ItemEpic", "ItemLegendary",
                                            "ItemUnique"};
    return names[int(rarity)];
}

Color ItemManager::RarityColor(ItemRarity rarity) {
    static constexpr uint32_t colors[] = {0x8C9AC0, 0x4F8CFF, 0xA56BF5, 0xFFB52E, 0xFF5F4A};
    return Color::FromHex(colors[int(rarity)]);
}

Color ItemManager::NameColor(ItemRarity rarity) {
    return Lerp(RarityColor(rarity), {1, 1, 1}, 0.45f);
}

int ItemManager::MaxLevel(ItemRarity rarity) {
    const std::vector<int>& levels = GamesparksData::HighestItemLevels;
    return size_t(rarity) < levels.size() ? levels[size_t(rarity)] : 0;
}

const GamesparksData::ItemUpgradeParameters* ItemManager::UpgradePrice(const Item& item) {
    auto price = GamesparksData::ItemUpgradeParametersGS.find(item.itemLevel);
    bool isHighest = item.itemLevel >= MaxLevel(item._rarity);
    return isHighest || price == GamesparksData::ItemUpgradeParametersGS.end() ? nullptr
                                                                               : &price->second;
}

SpriteName ItemManager::ScrollIcon(ItemEquipmentType slot) {
    return Text("Item", 901 + int(slot));
}

const char* ItemManager::GetInfoName(ItemEquipmentType slot) {
    static constexpr const char* names[] = {"Helmet", "Gloves", "Necklace",
                                            "Armor",  "Boots",  "Weapon"};
    return names[int(slot)];
}
