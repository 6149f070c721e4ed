// The gifts on the chapter map. The client claims the contents of a gift in separate events, and
// closes it with a last one.
#include <algorithm>

#include "engine/Text.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Progress.h"

namespace backend {

static constexpr size_t MaxMapRewards = 100;

static int64_t CountOf(const std::vector<MapThingRow>& things, int item) {
    int64_t count = std::ranges::count(things, item, &MapThingRow::ItemID);
    for (const MapThingRow& thing : things) count += CountOf(thing.chestContents, item);
    return count;
}

const StoredItem* ClaimMapItem(Call& call, const StoredItem& wanted) {
    std::vector<std::string>& given = call.memory.MapItems;
    for (const ChapterRow& chapter : call.tables.chapters) {
        const BestLevel* best = FindBestLevel(call.profile, chapter.OrderNumber);
        for (const MapGiftRow& gift : chapter.RewardItems) {
            std::string key = Text(gift.RewardID, "/", wanted.ID);
            bool isClosed = std::ranges::count(call.profile.TakenMapRewards, gift.RewardID) > 0;
            if (isClosed || !best || best->Level < gift.stage ||
                std::ranges::count(given, key) >= CountOf(gift.mapRewards, wanted.ID))
                continue;
            given.push_back(key);
            StoredItem item = NewItem(RequireItem(call, wanted.ID));
            item.LocalID = wanted.LocalID;
            return &AddItem(call, std::move(item));
        }
    }
    return nullptr;
}

Json SaveMapReward(Call& call) {
    std::string reward = call.attribute.Text("DATA");
    std::vector<std::string>& taken = call.profile.TakenMapRewards;
    if (std::ranges::find(taken, reward) != taken.end()) return {};
    if (taken.size() == MaxMapRewards) throw Refusal("TOO MANY REWARDS");
    taken.push_back(reward);
    std::erase_if(call.memory.MapItems,
                  [&](const std::string& key) { return key.starts_with(reward + "/"); });
    return {};
}

}  // namespace backend
