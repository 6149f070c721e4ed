// Chapters and their levels, as defined by the backend.
#pragma once

#include <memory>
#include <string>
#include <vector>

class MapReward;

// A gift beside a chapter's path on the map.
struct ChapterRewards {
    std::string RewardID;  // stored in player profiles
    std::vector<std::shared_ptr<MapReward>> mapRewards;
    int stage = 0;
    bool taken = false;
};

namespace GamesparksData {

struct LevelVariation {
    std::string SceneName;
    float ChanceToLoad = 0;
};

// One room of a run.
struct LevelData {
    std::string LevelName;  // name of the scene
    bool IsFinalLevel = false;
    int EnemyConfiguration = -1;  // index of the scene's enemy set; -1: none
    std::string WeatherID;
    int ScaleID = 0;
    std::vector<LevelVariation> LevelVariations;
    std::string CinematicScene;  // shown before the level; may be empty
};

// One chapter. ChapterDataGS finds it by its order number.
struct ChapterData {
    int OrderNumber = 0;
    int WorldNumber = 0;
    std::string PoolTag;
    int LevelFrameConfig = 0;
    int CharacterLevelUpID = 0;
    int NumberOfBosses = 0;
    int EnemyDamage = 0;
    std::vector<LevelData> Levels;
    std::vector<ChapterRewards> RewardItems;
};

// One of a challenge's lists of levels. Only the active list is played.
struct LevelSequence {
    bool IsSequenceActive = false;
    std::vector<LevelData> Levels;
};

struct BossHuntData {
    int PlayCount = 0;
    int64_t LastPlayedTimestamp = -1;
};

}  // namespace GamesparksData
