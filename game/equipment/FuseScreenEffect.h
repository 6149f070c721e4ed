// Shows how items become a better one.
#pragma once

#include "engine/Component.h"
#include "game/equipment/Item.h"

class FuseScreenEffect : public Component {
public:
    static inline Ref<FuseScreenEffect> Instance;
    void Open(const std::vector<std::shared_ptr<Item>>&, const std::shared_ptr<Item>&) {}
};
