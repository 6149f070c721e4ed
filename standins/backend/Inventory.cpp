#include "standins/backend/Inventory.h"

#include <algorithm>
#include <map>

#include "engine/Crypto.h"

namespace backend {

static constexpr int Epic = 2, Legendary = 3;
static constexpr size_t MaxPromises = 100;

const ItemRow& RequireItem(const Call& call, int id) {
    const ItemRow* row = FindId(call.tables.items, id);
    if (!row) throw Refusal("UNKNOWN ITEM");
    return *row;
}

StoredItem NewItem(const ItemRow& row, int level) {
    return {row.ID, NewID(), level, row.itemEquipmentType};
}

StoredItem Promise(Call& call, StoredItem item) {
    std::vector<StoredItem>& promised = call.memory.IssuedItems;
    if (promised.size() == MaxPromises)
        promised.erase(promised.begin());  // the oldest; most are never claimed
    promised.push_back(item);
    return item;
}

// Picks a slot first, then a rarity available in that slot, then one of its models.
static StoredItem Roll(Call& call, std::array<int, 4> odds) {
    int slot = RandomSlot(call);
    std::array<std::vector<const ItemRow*>, 4> byRarity;
    for (const ItemRow& row : call.tables.items)
        if (!row.IsBlueprint() && row.itemEquipmentType == slot && row._rarity <= Legendary)
            byRarity[size_t(row._rarity)].push_back(&row);

    int totalOdds = 0;
    for (size_t i = 0; i < odds.size(); ++i)
        totalOdds += odds[i] = byRarity[i].empty() ? 0 : odds[i];
    if (totalOdds == 0) throw Refusal("NO ITEM TO CHOOSE FROM");
    int number = call.random.Range(0, totalOdds);
    size_t rarity = 0;
    while (number >= odds[rarity]) number -= odds[rarity++];

    const std::vector<const ItemRow*>& models = byRarity[rarity];
    int firstWeight = call.tables.loot.FirstModelWeight;
    int pick = call.random.Range(0, firstWeight + int(models.size()) - 1);
    return NewItem(*models[size_t(std::max(0, pick - firstWeight + 1))]);
}

StoredItem RollCommon(Call& call) {
    return Roll(call, call.tables.loot.CommonCrateOdds);
}

StoredItem RollEpic(Call& call) {
    std::array<int, 4> odds = call.tables.loot.EpicCrateOdds;
    int every = std::max(call.tables.loot.SureEpicEvery, 1);
    if (++call.memory.EpicRolls % every == 0) std::fill(odds.begin(), odds.begin() + Epic, 0);
    return Roll(call, odds);
}

static std::optional<StoredItem> TakePromisedItem(Call& call, const StoredItem& wanted) {
    std::vector<StoredItem>& rolled = call.memory.IssuedItems;
    std::vector<ItemDrop>& loot = call.profile.LootDrop.Items;
    for (bool checksLocalID : {true, false}) {  // the client may have changed the LocalID
        auto fits = [&](const StoredItem& item) {
            return item.ID == wanted.ID && (!checksLocalID || item.LocalID == wanted.LocalID);
        };
        auto item = std::ranges::find_if(rolled, fits);
        auto drop = std::ranges::find_if(loot, fits, &ItemDrop::Item);
        if (item != rolled.end()) {
            StoredItem found = *item;
            rolled.erase(item);
            return found;
        }
        if (drop != loot.end()) {
            StoredItem found = drop->Item;
            loot.erase(drop);
            return found;
        }
    }
    return {};
}

const StoredItem* ClaimPromisedItem(Call& call, const StoredItem& wanted) {
    if (const StoredItem* owned = call.profile.FindItem(wanted.LocalID))
        return owned->ID == wanted.ID ? owned : nullptr;
    std::optional<StoredItem> item = TakePromisedItem(call, wanted);
    if (!item) return nullptr;
    if (!wanted.LocalID.empty()) item->LocalID = wanted.LocalID;
    return &AddItem(call, *item);
}

const StoredItem& AddItem(Call& call, StoredItem item) {
    return call.profile.Inventory.emplace_back(std::move(item));
}

int RandomSlot(Call& call) {
    return call.random.Range(0, SlotCount);
}

StoredBlueprints BlueprintsOf(const Call& call, int slot, int count) {
    const ItemRow* row = call.tables.Blueprint(slot);
    if (!row) throw Refusal("UNKNOWN SLOT");
    return {row->ID, count, slot};
}

const StoredBlueprints& AddBlueprints(Call& call, int slot, int count) {
    std::vector<StoredBlueprints>& stacks = call.profile.Scrolls;
    auto stack = std::ranges::find(stacks, slot, &StoredBlueprints::ItemType);
    if (stack == stacks.end()) return stacks.emplace_back(BlueprintsOf(call, slot, count));
    stack->Count = AddClamped(stack->Count, count);
    return *stack;
}

int SlotOf(Call& call, Reward reward) {
    switch (reward) {
        case Reward::HelmetBlueprint:
            return Head;
        case Reward::GlovesBlueprint:
            return Hands;
        case Reward::NecklaceBlueprint:
            return Necklace;
        case Reward::ArmorBlueprint:
            return Chest;
        case Reward::LegsBlueprint:
            return Legs;
        case Reward::WeaponBlueprint:
            return Weapon;
        default:
            return RandomSlot(call);
    }
}

bool CanFuse(const ItemRow& row) {
    return row._rarity < Legendary && row.upgradedItemID != 0;
}

int LargestFusableGroup(const Call& call) {
    std::map<std::pair<std::string, int>, int> groups;
    int largest = 0;
    for (const StoredItem& item : call.profile.Inventory) {
        const ItemRow* row = FindId(call.tables.items, item.ID);
        if (row && CanFuse(*row)) largest = std::max(largest, ++groups[{row->_name, row->_rarity}]);
    }
    return largest;
}

}  // namespace backend
