// Small things that this device remembers, and the map rewards of the profile.
#pragma once

#include <string>

class PlayerPrefsManager {
public:
    static PlayerPrefsManager Instance;

    static inline int loadedScene = -1;
    static inline bool LoadedFlag = false;

    void SetLastActiveChapter(int activeChapter);
    int GetLastActiveChapterIndex() const;  // -1 before the first
    void SaveSelectedCharacter(const std::string& characterName);
    std::string GetSelectedCharacter() const;

    bool ContainsReward(const std::string& rewardId) const;
    void AddReward(const std::string& rewardId);

    // Older names that do nothing: SavedRun sees to it that runs go on.
    bool GetCanLoadFlag() const;
    void SetCanLoadFlag(bool) {}
    int GetChapterHighscore(int) const { return -1; }
    void SaveChapterHighscore() {}
    void SaveChapterProgress(bool) {}
    void LoadChapterProgress(const std::string&) {}
    void LoadChapterProgressTutorial(const std::string&) {}
    void UpdateProgressLevelUpSkills() {}
};
