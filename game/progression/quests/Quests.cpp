#include "game/progression/quests/Quests.h"

#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/QuestCatalogue.h"

DESCRIBE(Quest, void, ID, Name, Description, IsEnabled, XP, GoalsIDs, RewardsIDs)
DESCRIBE(CollectDailyGiftQuest, Quest)
DESCRIBE(DailyShopQuest, Quest)
DESCRIBE(EnemyKillQuest, Quest)
DESCRIBE(FuseEquipmentQuest, Quest)
DESCRIBE(LuckySpinQuest, Quest)
DESCRIBE(OpenCrateQuest, Quest)
DESCRIBE(PlayChallengeStagesQuest, Quest)
DESCRIBE(PlayEventStagesQuest, Quest)
DESCRIBE(PlayNormalStagesQuest, Quest)
DESCRIBE(ShopQuest, Quest)
DESCRIBE(UpgradeEquipmentQuest, Quest)
DESCRIBE(UpgradeTalentQuest, Quest)
DESCRIBE(WatchAdQuest, Quest)

using Codes = GamesparksShortCodes;

template <class Record>
static bool CopyAll(const std::vector<int>& ids,
                    const std::map<int, std::shared_ptr<Record>>& catalogue,
                    std::vector<std::shared_ptr<Record>>& copies) {
    copies.clear();
    for (int id : ids)
        if (auto copy = CopyOf(catalogue, id)) copies.push_back(std::move(copy));
    return copies.size() == ids.size();
}

bool Quest::InitializeQuest(DailyQuestStatus status) {
    CopyAll(RewardsIDs, GamesparksData::DailyQuestRewardsGS, QuestRewards);
    if (!CopyAll(GoalsIDs, GamesparksData::DailyQuestGoalsGS, QuestGoals)) return false;
    QuestStatus = status;
    if (status != DailyQuestStatus::InProgress) return true;
    for (auto& goal : QuestGoals) goal->InitializeGoal();
    InGameEvents::OnQuestGoalProgress.Add(this, &Quest::OnQuestGoalProgressMade);
    return true;
}

void Quest::OnQuestGoalProgressMade(QuestGoal* goal) {
    if (QuestStatus != DailyQuestStatus::InProgress) return;
    if (std::ranges::find(QuestGoals, goal->ID, &QuestGoal::ID) == QuestGoals.end()) return;
    LogInfo("Sent goal progress request for quest", Name);
    DailyQuestManager::Instance().CountStep(ID, goal->ID);
}

void Quest::UpdateFrom(const GamesparksData::DailyQuestStatusData& progress) {
    QuestStatus = progress.DailyQuestStatus;
    for (auto [id, amount] : progress.CurrentGoalProgress) {
        auto goal = std::ranges::find(QuestGoals, id, &QuestGoal::ID);
        if (goal != QuestGoals.end()) (*goal)->SetAmount(amount);
    }
    EvaluateQuest();
}

void Quest::EvaluateQuest() {
    if (QuestStatus != DailyQuestStatus::InProgress) return;
    if (!std::ranges::all_of(QuestGoals, &QuestGoal::IsCompleted)) return;
    bool isSent = DailyQuestManager::Instance().SendRequest(
        Codes::S_COMPLETE_DAILY_QUEST, Codes::E_QUEST_ID, ID,
        "Quest completed response: ", [self = Ref(this)] {
            if (self) InGameEvents::QuestCompleted(self.Get());
        });
    if (isSent) LogInfo("Send quest completed request ", Name, ",", ID);
}

bool Quest::Claim() {
    bool isSent = DailyQuestManager::Instance().SendRequest(
        Codes::S_DAILY_QUEST_REWARD_COLLECTED, Codes::E_QUEST_ID, ID,
        "DailyQuestRewardCollected error: ", [self = Ref(this)] {
            if (self) InGameEvents::QuestRewardCollected(self.Get());
        });
    if (!isSent) return false;
    QuestStatus = DailyQuestStatus::RewardCollected;
    DailyQuestManager::Instance().MoveToEnd(*this);
    return true;
}
