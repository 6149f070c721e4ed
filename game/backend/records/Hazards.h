// Traps, hearts, weather and what crates drop.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"
#include "game/Enumerations.h"

namespace GamesparksData {

struct TrapParameters {
    int ID = 0;
    std::string Name;
    int Damage = 0;
    int TimeToExplode = 0;
    int DamageRadius = 0;
};

struct HealData {
    int ID = 0;
    std::string LevelName;
    int LevelNumber = 0;
    int HeartPerLevel = 0;

    // Guarantees a heart drop from the stage's first HeartPerLevel enemies; false if there are
    // fewer. Implemented in SpareParts.cpp.
    bool AssignHearts() const;
};

struct ColorData {
    int Red = 0;
    int Green = 0;
    int Blue = 0;
    int Alpha = 0;

    ::Color Color() const;
    void SetColor(::Color color);
};

enum class WeatherType { DAY = 0, DUSK = 1, NIGHT = 2 };
enum class Source { Color = 0, Gradient = 1 };  // of the ambient light

struct WeatherEnableData {
    WeatherType type{};
    bool enabled = false;
};

// The weather of a cinematic scene.
struct WeatherConfiguration {
    int ID = 0;
    WeatherType type{};
    Vector3 MainLightRotation;
    ColorData MainLightColor;
    float MainLightIntensity = 0;
    ColorData fogColor, ambientColor, skyColor, equatorColor, groundColor;
    float shadowIntencity = 0;
    std::string weatherPrefabResource;  // a template; may be empty
    Source source{};
};

struct WeatherConfigurationData {
    int ID = 0;
    int Type = 0;
    Vector3 MainLightRotation;
    ColorData MainLightColor;
    float MainLightIntensity = 0;
    ColorData AmbientColor;
    ColorData FogColor;
    std::string WeatherPrefabResource;
};

struct DropData {
    Enumerations::RewardTypeEventCrate RewardType{};
    int Chance = 0;
    int Amount = 0;
};

struct BonusLevelCrateDropParameters {
    int ID = 0;
    std::vector<DropData> RewardDrop;
    int HealDropChance = 0;
};

}  // namespace GamesparksData
