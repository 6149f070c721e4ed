#include "game/backend/records/Hazards.h"

#include "engine/Describe.h"

using namespace GamesparksData;

DESCRIBE(TrapParameters, void, ID, Name, Damage, TimeToExplode, DamageRadius)
DESCRIBE(HealData, void, ID, LevelName, LevelNumber, HeartPerLevel)
DESCRIBE(ColorData, void, Red, Green, Blue, Alpha)
DESCRIBE_ENUM(GamesparksData::WeatherType, DAY, DUSK, NIGHT)
DESCRIBE_ENUM(GamesparksData::Source, Color, Gradient)
DESCRIBE(WeatherEnableData, void, type, enabled)
DESCRIBE(WeatherConfiguration, void, ID, type, MainLightRotation, MainLightColor,
         MainLightIntensity, fogColor, ambientColor, skyColor, equatorColor, groundColor,
         shadowIntencity, weatherPrefabResource, source)
DESCRIBE(WeatherConfigurationData, void, ID, Type, MainLightRotation, MainLightColor,
         MainLightIntensity, AmbientColor, FogColor, WeatherPrefabResource)
DESCRIBE(DropData, void, RewardType, Chance, Amount)
DESCRIBE(BonusLevelCrateDropParameters, void, ID, RewardDrop, HealDropChance)

::Color ColorData::Color() const {
    return {float(Red) / 255, float(Green) / 255, float(Blue) / 255, float(Alpha) / 255};
}

void ColorData::SetColor(::Color color) {
    auto channel = [](float value) { return RoundToInt(Clamp01(value) * 255); };
    *this = {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}
