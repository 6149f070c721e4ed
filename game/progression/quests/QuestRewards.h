// What the chests of the daily quests give.
#pragma once

#include <string>

class QuestReward {
public:
    virtual ~QuestReward() = default;

    int ID = 0;
    std::string Description;
    int Amount = 0;
};
class QuestCoinReward : public QuestReward {};
class QuestCrateGemReward : public QuestReward {};
class QuestDiamondReward : public QuestReward {};
class QuestEnergyReward : public QuestReward {};
class QuestTestReward : public QuestReward {};
class QuestTicketCoinReward : public QuestReward {};
class QuestXpBlueprintReward : public QuestReward {};
class QuestXpReward : public QuestReward {};
