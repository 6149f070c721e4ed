#include "game/progression/quests/QuestRewards.h"

#include "engine/Describe.h"

DESCRIBE(QuestReward, void, ID, Description, Amount)
DESCRIBE(QuestCoinReward, QuestReward)
DESCRIBE(QuestCrateGemReward, QuestReward)
DESCRIBE(QuestDiamondReward, QuestReward)
DESCRIBE(QuestEnergyReward, QuestReward)
DESCRIBE(QuestTestReward, QuestReward)
DESCRIBE(QuestTicketCoinReward, QuestReward)
DESCRIBE(QuestXpBlueprintReward, QuestReward)
DESCRIBE(QuestXpReward, QuestReward)
