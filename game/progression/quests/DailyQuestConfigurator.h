// Writes an initial catalogue of daily quests to the data folder, in the format of the backend's
// tables, as a starting point for developers.
#pragma once

#include <memory>
#include <vector>

#include "engine/Component.h"

class Quest;
class QuestGoal;
class QuestReward;

class DailyQuestConfigurator : public Component {
public:
    static std::vector<std::shared_ptr<QuestReward>> MakeQuestRewards();
    static std::vector<std::shared_ptr<QuestGoal>> MakeQuestGoals();
    static std::vector<std::shared_ptr<Quest>> MakeAllQuests();

    void SaveAllQuestsInFile();
    void SaveAllRewardsInFile();
    void SaveAllQuestGoalsInFile();

    static std::vector<std::shared_ptr<Quest>> LoadAllQuestsFromFile();
    static std::vector<std::shared_ptr<QuestReward>> LoadAllRewardsFromFile();
    static std::vector<std::shared_ptr<QuestGoal>> LoadQuestGoalsFromFile();
};
