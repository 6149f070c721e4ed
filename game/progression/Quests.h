// The catalogue of daily quests: what they ask for and what they give.
#pragma once

#include <string>
#include <vector>

class Quest {
public:
    virtual ~Quest() = default;

    int ID = 0;
    std::string Name, Description;
    bool IsEnabled = false;
    int XP = 0;  // for the day's progress bar
    std::vector<int> GoalsIDs, RewardsIDs;
};
class CollectDailyGiftQuest : public Quest {};
class DailyShopQuest : public Quest {};
class EnemyKillQuest : public Quest {};
class FuseEquipmentQuest : public Quest {};
class LuckySpinQuest : public Quest {};
class OpenCrateQuest : public Quest {};
class PlayChallengeStagesQuest : public Quest {};
class PlayEventStagesQuest : public Quest {};
class PlayNormalStagesQuest : public Quest {};
class ShopQuest : public Quest {};
class UpgradeEquipmentQuest : public Quest {};
class UpgradeTalentQuest : public Quest {};
class WatchAdQuest : public Quest {};

// Counts one kind of event. A filter of -1, or an empty one, lets everything count.
class QuestGoal {
public:
    virtual ~QuestGoal() = default;

    int ID = 0;
    std::string Description;
    bool IsCompleted = false;
    int CurrentAmount = 0;
    int RequiredAmount = 0;
};
class KillGoal : public QuestGoal {
public:
    int EnemyID = -1;
};
class BossKillGoal : public QuestGoal {
public:
    int EnemyID = -1;
};
class EquipmentUpgradeGoal : public QuestGoal {
public:
    int EquipmentID = -1;
};
class FuseEquipmentGoal : public QuestGoal {
public:
    int EquipmentID = -1;
};
class OpenChestGoal : public QuestGoal {
public:
    int ChestType = -1;
};
class PlayChallengeGoal : public QuestGoal {
public:
    int ChallengeID = -1;
};
class PlayEventGoal : public QuestGoal {
public:
    int EventID = -1;
};
class PlayNormalStageGoal : public QuestGoal {
public:
    int WheelID = -1, SegmentID = -1;
};
class TalentUpgradeGoal : public QuestGoal {
public:
    int TalentID = -1;
};
class WatchAdGoal : public QuestGoal {
public:
    std::string PlacementID;
};
class DailyGiftGoal : public QuestGoal {};
class DailyShopGoal : public QuestGoal {};
class ShopPurchaseGoal : public QuestGoal {};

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
