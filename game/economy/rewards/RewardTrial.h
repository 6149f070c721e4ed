// A developer page with a button for each way to win or buy something:
//     ./play --page RewardTrial --player rich.json
#pragma once

#include <string>

#include "engine/Component.h"

class RewardTrial : public Component {
public:
    void Give(int rewardType, int amount, std::string creditReason);
    void ShowPack();  // several cards in a row
    void BuyCommonCrate();
    void BuyEpicCrate();
    void BuyEpicCratePack();
    void BuyLastCrate();  // buying another one from its screen never gets a reply
};
