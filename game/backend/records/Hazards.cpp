#include "game/backend/records/Hazards.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(TrapParameters, void, ID, Name, Damage, TimeToExplode, DamageRadius)
DESCRIBE(HealData, void, ID, LevelName, LevelNumber, HeartPerLevel)
DESCRIBE(ColorData, void, Red, Green, Blue, Alpha)
DESCRIBE(WeatherConfigurationData, void, ID, Type, MainLightRotation, MainLightColor,
         MainLightIntensity, AmbientColor, FogColor, WeatherPrefabResource)
DESCRIBE(DropData, void, RewardType, Chance, Amount)
DESCRIBE(BonusLevelCrateDropParameters, void, ID, RewardDrop, HealDropChance)
