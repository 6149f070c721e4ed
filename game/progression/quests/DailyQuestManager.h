// The player's daily quests. The backend rolls and counts them: each of its replies contains the
// whole record of the day, from which the quests and the popup are updated.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/Routine.h"

class Quest;
struct BackendReply;

class DailyQuestManager {
public:
    static DailyQuestManager& Instance() {
        static DailyQuestManager manager;
        return manager;
    }

    void Initialize();  // sets up today's quests with the player's progress
    bool IsNewDay() const;
    // Completed quests come first, then those in progress, then claimed ones.
    std::vector<Quest*> GetSortedQuests() const;
    void MoveToEnd(const Quest& quest);  // among those with the same status

    void CountStep(int quest, int goal);
    // Asks the backend to change a quest or a chest, and calls `then` on success. Returns false if
    // the backend can't be reached, or hasn't replied to the same request yet.
    bool Ask(const char* event, const char* key, int id, const char* failure,
             std::function<void()> then = {});

private:
    void InitializeAllQuestLists();
    void UpdateQuests();
    Routine SendSteps();
    void ApplyProgress(const BackendReply& reply, const char* failure,
                       const std::function<void()>& then = {});

    std::vector<std::shared_ptr<Quest>> quests;
    std::map<std::pair<int, int>, int> steps;  // by quest and goal; not yet sent to the backend
};
