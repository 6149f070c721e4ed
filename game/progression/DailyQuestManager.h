// Keeps the player's quests of the day.
#pragma once

class DailyQuestManager {
public:
    static DailyQuestManager& Instance() {
        static DailyQuestManager manager;
        return manager;
    }
    void Initialize() {}
};
