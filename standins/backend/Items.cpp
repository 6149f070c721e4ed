// The inventory: grants, upgrades and fusing.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Wallet.h"

namespace backend {

static StoredItem& RequireOwnedItem(Call& call, const std::string& localId) {
    StoredItem* item = call.profile.FindItem(localId);
    if (!item) throw Refusal("ITEM NOT OWNED");
    return *item;
}

Json AddToInventory(Call& call) {
    Fields item = call.attribute.Map("ITEM");
    StoredItem wanted{.ID = item.Int("ID"), .LocalID = item.Text("LocalID")};
    if (RequireItem(call, wanted.ID).IsBlueprint()) throw Refusal("NOT EQUIPMENT");
    if (wanted.LocalID.empty()) throw Refusal("NO LOCAL ID");
    const StoredItem* added = ClaimPromisedItem(call, wanted);
    if (!added) added = ClaimMapItem(call, wanted);
    if (!added) throw Refusal("ITEM WAS NEVER GIVEN");
    Release(call, {held::Item});
    return WriteRecord(*added);
}

Json AddBlueprints(Call& call) {
    Fields stack = call.attribute.Map("SCROLL_JSON");
    const ItemRow& row = RequireItem(call, stack.Int("ID"));
    int count = stack.Int("Count");
    if (!row.IsBlueprint() || count < 0) throw Refusal("NOT BLUEPRINTS");
    if (!MarkProcessed(call, stack)) return WriteField(call.profile.Scrolls);
    AddBlueprints(call, row.itemEquipmentType, count);
    Release(call, {held::Blueprints, held::Spin});
    return WriteField(call.profile.Scrolls);
}

static Json Upgrade(Call& call, StoredItem& item, int coins, int blueprints) {
    std::vector<StoredBlueprints>& stacks = call.profile.Scrolls;
    auto stack = std::ranges::find(stacks, item.ItemType, &StoredBlueprints::ItemType);
    if (stack == stacks.end() || stack->Count < blueprints) throw Refusal("NOT ENOUGH BLUEPRINTS");
    Take(call, Currency::Coins, coins);
    stack->Count -= blueprints;
    ++item.Level;
    return {{"LocalID", item.LocalID},
            {"Level", item.Level},
            {"Coins", call.Balance(Currency::Coins)},
            {"ItemType", item.ItemType},
            {"ScrollCount", stack->Count}};
}

static const UpgradeRow& PriceOf(const Call& call, const StoredItem& item) {
    const UpgradeRow* price = Find(call.tables.upgrades, &UpgradeRow::Level, item.Level);
    if (!price ||
        item.Level >= call.tables.highestItemLevels.at(size_t(RequireItem(call, item.ID)._rarity)))
        throw Refusal("ALREADY AT HIGHEST LEVEL");
    return *price;
}

Json LevelUpItem(Call& call) {
    StoredItem& item = RequireOwnedItem(call, call.attribute.Text("LOCAL_ID"));
    const UpgradeRow& price = PriceOf(call, item);
    return Upgrade(call, item, price.Gold, price.Scrolls);
}

// The single free upgrade in the menu tutorial. It still costs blueprints.
Json LevelUpItemFree(Call& call) {
    StoredItem& item = RequireOwnedItem(call, call.attribute.Text("LOCAL_ID"));
    if (call.profile.Inventory.size() != 2 || item.ItemType != Chest || item.Level != 1)
        throw Refusal("NOT FREE");
    return Upgrade(call, item, 0, PriceOf(call, item).Scrolls);
}

Json FuseItems(Call& call) {
    std::vector<std::string> removed;
    for (const Json& localId : call.attribute.Map("DATA").List("ITEM_LIST")) {
        if (std::ranges::find(removed, localId.Text()) != removed.end())
            throw Refusal("DUPLICATE ITEM");
        removed.push_back(localId.Text());
    }
    if (removed.size() != 3) throw Refusal("THREE ITEMS ARE NEEDED");

    const ItemRow& first = RequireItem(call, RequireOwnedItem(call, removed[0]).ID);
    int level = 1;
    for (const std::string& localId : removed) {
        const StoredItem& item = RequireOwnedItem(call, localId);
        const ItemRow& row = RequireItem(call, item.ID);
        if (row._name != first._name || row._rarity != first._rarity)
            throw Refusal("DIFFERENT ITEMS");
        level = std::max(level, item.Level);
    }
    if (!CanFuse(first)) throw Refusal("CANNOT BE FUSED");

    StoredItem result = NewItem(RequireItem(call, first.upgradedItemID), level);
    auto isRemoved = [&](const std::string& id) {
        return std::ranges::find(removed, id) != removed.end();
    };
    std::erase_if(call.profile.Inventory,
                  [&](const StoredItem& item) { return isRemoved(item.LocalID); });
    std::erase_if(call.profile.Loadout, isRemoved);
    AddItem(call, result);
    return {{"RemovedItems", WriteField(removed)}, {"NewItem", WriteRecord(result)}};
}

Json RollCommonCrateItem(Call& call) {
    return WriteRecord(Promise(call, RollCommon(call)));
}
Json RollEpicCrateItem(Call& call) {
    return WriteRecord(Promise(call, RollEpic(call)));
}

// Requested by the daily shop, which has already charged the player, and by the menu, which relies
// on the price being charged here.
Json RollCommonItem(Call& call) {
    int price = call.tables.settings.CommonItemPrice;
    if (call.memory.PaidCommonItems > 0) {
        --call.memory.PaidCommonItems;
    } else {
        Take(call, Currency::Diamond, price);
        Hold(call, {int(Currency::Diamond), price, held::Item});
    }
    return RollCommonCrateItem(call);
}

Json RollBlueprint(Call& call) {
    int maxCount = call.tables.loot.MostBlueprintsPerStack;
    return WriteRecord(BlueprintsOf(call, RandomSlot(call), call.random.Range(1, maxCount + 1)));
}

Json RollBlueprints(Call& call) {
    int amount = call.attribute.Int("AMOUNT");
    if (amount < 1 || amount > 100) throw Refusal("INVALID AMOUNT");
    return WriteRecord(BlueprintsOf(call, RandomSlot(call), amount));
}

}  // namespace backend
