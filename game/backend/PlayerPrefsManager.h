// Small values stored on this device, and the map rewards taken, which are part of the profile.
#pragma once

#include <string>

class PlayerPrefsManager {
public:
    static PlayerPrefsManager Instance;

    static inline int loadedScene = -1;
    static inline bool LoadedFlag = false;

    void SetLastActiveChapter(int activeChapter);
    int GetLastActiveChapterIndex() const;  // -1 until a chapter is picked
    void SaveSelectedCharacter(const std::string& characterName);
    std::string GetSelectedCharacter() const;

    bool ContainsReward(const std::string& rewardId) const;
    void AddReward(const std::string& rewardId);

    // Obsolete and without effect: SavedRun now handles resuming runs.
    bool GetCanLoadFlag() const;
    void SetCanLoadFlag(bool) {}
    int GetChapterHighscore(int) const { return -1; }
    void SaveChapterHighscore() {}
    void SaveChapterProgress(bool) {}
    void LoadChapterProgress(const std::string&) {}
    void LoadChapterProgressTutorial(const std::string&) {}
    void UpdateProgressLevelUpSkills() {}
};
