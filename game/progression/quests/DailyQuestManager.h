// The player's quests of the day. The backend rolls and counts them: each of its answers brings the
// whole record of the day, which the quests and whoever shows them then follow.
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

    void Initialize();  // today's quests, as far as the player has come with them
    bool IsNewDay() const;
    // Done ones, those still to do, claimed ones.
    std::vector<Quest*> GetSortedQuests() const;
    void PutLast(const Quest& quest);  // among those that have come as far

    void CountStep(int quest, int goal);
    // Asks the backend for a change of a quest or a chest; `then` is for good answers. False when
    // it cannot be reached, or still owes the answer to the same question.
    bool Ask(const char* event, const char* key, int id, const char* failure,
             std::function<void()> then = {});

private:
    void InitializeAllQuestLists();
    void UpdateQuests();
    Routine SendSteps();
    void TakeProgress(const BackendReply& reply, const char* failure,
                      const std::function<void()>& then = {});

    std::vector<std::shared_ptr<Quest>> quests;
    std::map<std::pair<int, int>, int> steps;  // by quest and goal: the backend is yet to hear of
};
