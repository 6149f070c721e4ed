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
    // Sends a request that changes a quest or a chest, and calls `onSuccess` unless the reply is an
    // error. Returns false if the backend can't be reached, or hasn't replied to the same request
    // yet.
    bool SendRequest(const char* event, const char* key, int id, const char* errorPrefix,
                     std::function<void()> onSuccess = {});

private:
    void InitializeAllQuestLists();
    void UpdateQuests();
    Routine SendSteps();
    void ApplyProgress(const BackendReply& reply, const char* errorPrefix,
                       const std::function<void()>& onSuccess = {});

    std::vector<std::shared_ptr<Quest>> quests;
    std::map<std::pair<int, int>, int> unsentSteps;  // by quest and goal
};
