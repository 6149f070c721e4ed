// Knows the icon of each kind of reward.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

struct GenericRewardData {
    Enumerations::GenericRewardType GenericRewardType{};
    SpriteName Icon;
};

class GenericRewardManager : public Component {
public:
    static inline Ref<GenericRewardManager> Instance;
    std::vector<GenericRewardData> GenericRewards;
};
