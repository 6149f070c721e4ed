// The menu of a level 12 player, with the daily quests that a test asks for.
#pragma once

#include "engine/Content.h"
#include "game/progression/quests/DailyQuestManager.h"
#include "game/progression/quests/Quests.h"
#include "game/services/InGameEvents.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

class QuestDay : public TestSession {
public:
    // IDs from the catalogue. Each quest has one goal.
    struct Start {
        int id, goal;
        int amount = 0;
        DailyQuestStatus status = DailyQuestStatus::InProgress;
    };
    explicit QuestDay(const std::vector<Start>& quests, int level = 12) {
        Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);
        GamesparksData::DailyQuestsProgressData day;
        day.DailyQuestsStartedTime = now;
        for (auto [id, goal, amount, status] : quests)
            day.DailyQuestStatus.push_back({id, {{goal, amount}}, status});
        for (int chest : {1, 2, 3})
            day.ProgressBarStatus.push_back({chest, RewardStatus::Inactive});
        Json player = *Content::Read("players", "rich");
        player["Server"]["Clock"] = now;
        player["Profile"]["Level"] = level;
        player["Profile"]["DailyQuestProgress"] = WriteRecord(day);
        REQUIRE(WriteFile(folder + "/backend/player.json", player.Write()));
        RestartAndReachMenu();
    }
    void RestartAndReachMenu() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }

    static int StepsNeeded(int goal) {
        for (const Json& each :
             (*Content::Read("backend", "DailyQuestGoals"))["QuestGoals"].Items())
            if (each["ID"].Int() == goal) return each["RequiredAmount"].Int();
        return 0;
    }
    static Quest* Find(int id) {
        for (Quest* quest : DailyQuestManager::Instance().GetSortedQuests())
            if (quest->ID == id) return quest;
        return nullptr;
    }
    static std::string Order() {  // "3 7 1"
        std::string ids;
        for (Quest* quest : DailyQuestManager::Instance().GetSortedQuests())
            ids += (ids.empty() ? "" : " ") + std::to_string(quest->ID);
        return ids;
    }
    int Sent(const std::string& event) const {
        return int(
            std::ranges::count(backend->exchanges, event, &RecordingBackend::Exchange::event));
    }
};
