// The items that a run drops.
#pragma once

#include <memory>
#include <string>
#include <vector>

struct BackendReply;
class Item;

struct LootItemData {
    std::shared_ptr<Item> itemToDrop;
    int stageToDrop = 0;  // the first level, counted from 0, in which it may drop
};

class LootDropController {
public:
    static inline std::vector<LootItemData> LootToDrop;
    static void ConfigureLootDropList();  // from the profile
    static void LootDropResponse(const BackendReply& reply);

private:
    static void Add(const std::shared_ptr<Item>& item, int level);
};
