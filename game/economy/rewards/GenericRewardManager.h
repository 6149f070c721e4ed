// Knows the icon of each reward type, and grants the rewards that need no screen of their own.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class PlayerBehavior;

struct GenericRewardData {
    Enumerations::GenericRewardType GenericRewardType{};
    SpriteName Icon;
};

class GenericRewardManager : public Component {
public:
    static inline Ref<GenericRewardManager> Instance;
    std::vector<GenericRewardData> GenericRewards;

    static SpriteName IconOf(GenericRewardType type);

    // Grants currencies and crate keys; the backend decides how many keys. Other types are ignored.
    void GiveReward(GenericRewardType rewardType, int amount, const std::string& creditReason);
    // Grants a Skill or AngelSkill at once, for this run only.
    void GiveReward(GenericRewardType rewardType, Skills skillType, PlayerBehavior& target);

protected:
    void OnCreate() override;

private:
    void CheckContent(ContentReport& report) const override;
};
