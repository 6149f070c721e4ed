// Each way to win or buy something by its button, for the game's makers:
//     ./play --page RewardTrial --player rich.json
#pragma once

#include <string>

#include "engine/Component.h"

class RewardTrial : public Component {
public:
    void Give(int rewardType, int amount, std::string creditReason);
    void ShowPack();  // several cards
    void BuyCommonCrate();
    void BuyEpicCrate();
    void BuyEpicCratePack();
    void BuyLastCrate();  // the purchase of the next one is never answered
};
