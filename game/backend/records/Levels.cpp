#include "game/backend/records/Levels.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(LevelVariation, void, SceneName, ChanceToLoad)
DESCRIBE(LevelData, void, LevelName, IsFinalLevel, EnemyConfiguration, WeatherID, ScaleID,
         LevelVariations, CinematicScene)
DESCRIBE(ChapterData, void, OrderNumber, WorldNumber, PoolTag, LevelFrameConfig, CharacterLevelUpID,
         NumberOfBosses, EnemyDamage, Levels, RewardItems)
DESCRIBE(LevelSequence, void, IsSequenceActive, Levels)
DESCRIBE(BossHuntData, void, PlayCount, LastPlayedTimestamp)
