// A switch that several components can hold at once: it is on until all of them have let go.
// Destroyed components count as having let go.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/Component.h"

class HeldSwitch {
public:
    void Hold(Component* holder) {
        LetGo(holder);
        holders.push_back(holder);
    }
    void LetGo(Component* holder) {
        std::erase_if(holders, [&](auto& held) { return !held || held == holder; });
    }
    operator bool() const {
        return std::ranges::any_of(holders, [](auto& held) { return bool(held); });
    }

private:
    std::vector<Ref<Component>> holders;
};
