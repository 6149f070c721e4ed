#include "game/items/Stats.h"

#include <map>

#include "engine/Log.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/skills/Talents.h"

static auto& Registry() {
    static std::map<std::pair<std::string_view, std::string_view>, StatFunction> functions;
    return functions;
}

StatMethods::StatMethods(const std::vector<StatMethod>& methods) {
    for (const StatMethod& method : methods)
        Registry()[{method.selClass, method.selMethod}] = method.function;
}

void CallStat(ItemStatStruct& itemStatStruct, Item* item, ItemController* itemController,
              bool execute) {
    auto found = Registry().find({itemStatStruct.selClass, itemStatStruct.selMethod});
    if (found == Registry().end())
        return LogError("there is no stat ", itemStatStruct.selClass, ".",
                        itemStatStruct.selMethod);
    found->second(itemStatStruct, item, itemController, execute);
}

float EnhanceEquipmentCalculation(const ItemStatStruct& itemStatStruct) {
    if (!IsSignedIn()) return -1;
    float enhanced = itemStatStruct.IsBaseStat ? EnhanceEquipmentTalent().GetIncreaseValue() : 0;
    return itemStatStruct.val * (1 + enhanced / 100);
}
