// Grants the reward for a watched video, depending on the placement that offered it.
#pragma once

#include <map>
#include <string>

class FyberRewardManager {
public:
    static FyberRewardManager& Instance();

    using Reward = void (*)();
    void RegisterCallback(const std::string& placement, Reward reward);
    void GiveAdReward(const std::string& placement) const;

private:
    FyberRewardManager();

    std::map<std::string, Reward> _ads;
};
