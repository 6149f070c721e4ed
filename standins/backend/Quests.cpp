// The day's quests and the chests on their progress bar.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Wallet.h"

namespace backend {

enum QuestStatus { InProgress, QuestDone, RewardCollected };

static Json Reply(const Call& call) {
    return WriteRecord(call.profile.DailyQuestProgress);
}

static bool IsConditionMet(const Call& call, const QuestCondition& condition) {
    const Profile& profile = call.profile;
    int epicKeys = 0;
    for (const KeyCount& keys : profile.CrateKeys)
        if (keys.CrateType == int(Crate::Epic)) epicKeys = keys.Amount;
    if (condition.EpicKeyOrDiamonds > 0 && epicKeys == 0 &&
        call.state.balances.currency1 < condition.EpicKeyOrDiamonds)
        return false;
    if (condition.Gift && !HasGift(call)) return false;
    if (condition.ExperienceToTalent > 0 &&
        profile.TalentLevels() >= LevelAfter(call, condition.ExperienceToTalent))
        return false;
    int chapter = profile.MapProgress.Chapter;
    return profile.TotalPlays() >= condition.TotalPlays && profile.Level >= condition.Level &&
           chapter >= condition.Chapter &&
           (condition.LastChapter == 0 || chapter <= condition.LastChapter) &&
           (condition.FusableItems == 0 || LargestFusableGroup(call) >= condition.FusableItems);
}

static bool IsOffered(const Call& call, const QuestRow& quest) {
    if (!quest.IsEnabled) return false;
    for (const QuestCondition& condition : call.tables.questRules.Conditions)
        if (std::ranges::find(condition.Quests, quest.ID) != condition.Quests.end() &&
            !IsConditionMet(call, condition))
            return false;
    return true;
}

static std::vector<QuestProgress> RollQuests(Call& call) {
    std::vector<const QuestRow*> candidates;
    for (const QuestRow& quest : call.tables.quests)
        if (IsOffered(call, quest)) candidates.push_back(&quest);
    call.random.Shuffle(candidates);

    const QuestRules& rules = call.tables.questRules;
    std::vector<QuestProgress> rolled;
    std::vector<int> goals;
    int kills = 0;
    for (const QuestRow* quest : candidates) {
        if (int(rolled.size()) == rules.QuestsPerDay) break;
        bool isKill = quest->type == "EnemyKillQuest";
        if (isKill && kills == rules.MostKillQuests) continue;
        const std::vector<int>& questGoals = quest->Goals.values;
        if (std::ranges::find_first_of(questGoals, goals) != questGoals.end()) continue;
        kills += isKill;
        goals.insert(goals.end(), questGoals.begin(), questGoals.end());
        QuestProgress& progress =
            rolled.emplace_back(QuestProgress{.ID = quest->ID, .CurrentGoalProgress = {}});
        for (int goal : questGoals) progress.CurrentGoalProgress.push_back({goal, 0});
    }
    std::ranges::sort(rolled, {}, &QuestProgress::ID);
    return rolled;
}

Json GenerateQuests(Call& call) {
    QuestDay& day = call.profile.DailyQuestProgress;
    if (!call.IsNewDay(day.DailyQuestsStartedTime)) return Reply(call);
    day = {.DailyQuestsStartedTime = call.Today(),
           .DailyQuestStatus = RollQuests(call),
           .ProgressBarStatus = {}};
    for (const ProgressChestRow& chest : call.tables.progressChests)
        day.ProgressBarStatus.push_back({chest.ChestID, int(RewardStatus::Inactive)});
    return Reply(call);
}

static QuestProgress& RequireQuest(Call& call, int id) {
    std::vector<QuestProgress>& quests = call.profile.DailyQuestProgress.DailyQuestStatus;
    auto quest = std::ranges::find(quests, id, &QuestProgress::ID);
    if (quest == quests.end()) throw Refusal("NOT ONE OF TODAY'S QUESTS");
    return *quest;
}

static int RequiredAmount(const Call& call, int goal) {
    const GoalRow* row = FindId(call.tables.goals, goal);
    return row ? row->RequiredAmount : 0;
}

Json UpdateQuestProgress(Call& call) {
    Fields data = call.attribute.Map("DATA");
    QuestProgress& quest = RequireQuest(call, data.Int("QUEST_ID"));
    auto goal =
        std::ranges::find(quest.CurrentGoalProgress, data.Int("GOAL_ID"), &GoalProgress::ID);
    if (goal == quest.CurrentGoalProgress.end()) throw Refusal("NOT A GOAL OF THIS QUEST");
    if (quest.DailyQuestStatus == InProgress)
        goal->CurrentAmount =
            std::min(AddClamped(goal->CurrentAmount, std::max(data.Int("AMOUNT", 1), 0)),
                     RequiredAmount(call, goal->ID));
    return Reply(call);
}

Json CompleteQuest(Call& call) {
    QuestProgress& quest = RequireQuest(call, call.attribute.Int("QUEST_ID"));
    for (const GoalProgress& goal : quest.CurrentGoalProgress)
        if (goal.CurrentAmount < RequiredAmount(call, goal.ID)) throw Refusal("QUEST NOT DONE");
    if (quest.DailyQuestStatus == InProgress) quest.DailyQuestStatus = QuestDone;
    return Reply(call);
}

Json CollectQuestReward(Call& call) {
    QuestProgress& quest = RequireQuest(call, call.attribute.Int("QUEST_ID"));
    if (quest.DailyQuestStatus == InProgress) throw Refusal("QUEST NOT DONE");
    quest.DailyQuestStatus = RewardCollected;
    return Reply(call);
}

static ChestProgress& RequireChest(Call& call) {
    std::vector<ChestProgress>& chests = call.profile.DailyQuestProgress.ProgressBarStatus;
    auto chest = std::ranges::find(chests, call.attribute.Int("CHEST_ID"), &ChestProgress::ChestID);
    if (chest == chests.end()) throw Refusal("UNKNOWN CHEST");
    return *chest;
}

// Sent again on every visit to the menu, so a collected chest must stay collected.
Json MarkProgressChestReady(Call& call) {
    ChestProgress& chest = RequireChest(call);
    if (chest.Status == int(RewardStatus::Inactive))
        chest.Status = int(RewardStatus::ReadyToCollect);
    return Reply(call);
}

// A second attempt must fail, because the client pays out on every success.
Json CollectProgressChest(Call& call) {
    ChestProgress& chest = RequireChest(call);
    if (chest.Status != int(RewardStatus::ReadyToCollect)) throw Refusal("NOTHING TO COLLECT");
    chest.Status = int(RewardStatus::Collected);
    Hold(call, {.For = held::QuestChest, .Chest = chest.ChestID});
    return Reply(call);
}

}  // namespace backend
