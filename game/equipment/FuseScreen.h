// The page on which items are fused.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

struct FuseItemSlot {
    std::shared_ptr<Item> item;
    void Clear() { item = nullptr; }
};

class FuseScreen : public Component {
public:
    static inline Ref<FuseScreen> Instance;

    std::vector<FuseItemSlot> fuseItemList;

    void RefreshGrid() {}
    void Back() {}
};
