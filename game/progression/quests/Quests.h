// A daily quest: what it asks for, and where the player goes to do it.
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
    std::vector<std::shared_ptr<QuestReward>> QuestRewards;  // never granted: chests give rewards
    Enumerations::DailyQuestStatus QuestStatus{};

    // Listens for progress if anything is left to do. Returns false if the catalogue lacks a goal.
    bool InitializeQuest(DailyQuestStatus status);
    void UpdateFrom(const GamesparksData::DailyQuestStatusData& progress);
    bool Claim();  // shows it as claimed at once; false if the backend can't be asked
    virtual void GoToButtonClick();

private:
    void OnQuestGoalProgressMade(QuestGoal* goal);
    void EvaluateQuest();
};

class CollectDailyGiftQuest : public Quest {
    void GoToButtonClick() override;
};
class DailyShopQuest : public Quest {
    void GoToButtonClick() override;
};
class LuckySpinQuest : public Quest {
    void GoToButtonClick() override;
};
class PlayChallengeStagesQuest : public Quest {
    void GoToButtonClick() override;
};
class WatchAdQuest : public Quest {};

class PageQuest : public Quest {  // done on one of the menu's pages
public:
    void GoToButtonClick() override;

protected:
    enum Page { ShopPage, EquipmentPage, HomePage, TalentsPage, EventsPage };
    explicit PageQuest(Page page) : page(page) {}

private:
    Page page;
};
class EnemyKillQuest : public PageQuest {
public:
    EnemyKillQuest() : PageQuest(HomePage) {}
};
class PlayNormalStagesQuest : public PageQuest {
public:
    PlayNormalStagesQuest() : PageQuest(HomePage) {}
};
class FuseEquipmentQuest : public PageQuest {
public:
    FuseEquipmentQuest() : PageQuest(EquipmentPage) {}
};
class UpgradeEquipmentQuest : public PageQuest {
public:
    UpgradeEquipmentQuest() : PageQuest(EquipmentPage) {}
};
class UpgradeTalentQuest : public PageQuest {
public:
    UpgradeTalentQuest() : PageQuest(TalentsPage) {}
};
class ShopQuest : public PageQuest {
public:
    ShopQuest() : PageQuest(ShopPage) {}
};
class OpenCrateQuest : public PageQuest {
public:
    OpenCrateQuest() : PageQuest(ShopPage) {}
};
class PlayEventStagesQuest : public PageQuest {
public:
    PlayEventStagesQuest() : PageQuest(EventsPage) {}
    void GoToButtonClick() override;
};
