// The player's quests of the day. The backend rolls and counts them: each of its answers brings the
// whole record of the day, which the quests and whoever shows them then follow.
#pragma once

#include <functional>
#include <memory>
#include <vector>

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
    void PutLast(const Quest& quest);  // of its kind

    // Asks the backend about a quest or a chest, if it can be reached and has answered the same
    // question before. `then` is for good answers.
    bool Ask(const char* event, const char* key, int id, const char* failure,
             std::function<void()> then = {});
    void TakeProgress(const BackendReply& reply, const char* failure,
                      const std::function<void()>& then = {});

private:
    void InitializeAllQuestLists();
    void UpdateQuests();

    std::vector<std::shared_ptr<Quest>> quests;
};
