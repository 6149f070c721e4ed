// One quest of the day: what it asks for, and where the player goes to do it.
#pragma once

#include <memory>
#include <vector>

#include "game/progression/quests/QuestGoals.h"
#include "game/progression/quests/QuestRewards.h"

namespace GamesparksData {
struct DailyQuestStatusData;
}

class Quest : public Object {
public:
    int ID = 0;
    std::string Name, Description;
    bool IsEnabled = false;
    int XP = 0;  // for the day's progress bar
    std::vector<int> GoalsIDs, RewardsIDs;

    std::vector<std::shared_ptr<QuestGoal>> QuestGoals;
    std::vector<std::shared_ptr<QuestReward>> QuestRewards;  // nobody grants them: chests pay
    Enumerations::DailyQuestStatus QuestStatus{};

    // Listens, if there is anything left to do. False when the catalogue lacks one of its goals.
    bool InitializeQuest(DailyQuestStatus status);
    void Follow(const GamesparksData::DailyQuestStatusData& progress);
    bool Claim();  // shown as claimed from now on, if it can be asked for
    virtual void GoToButtonClick();

private:
    void OnQuestGoalProgressMade(QuestGoal* goal);
    void EvaluateQuest();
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
