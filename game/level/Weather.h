// The time of day and the weather of a level: light, fog, and rain or snow. The level's record
// names one of the settings in its scene.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/rendering/Palette.h"
#include "game/Enumerations.h"

enum class MainLightSource { Color = 0, Gradient = 1 };

struct WeatherSettings {
    std::string WeatherID;  // world and time of day: "JUNGLE", "SNOW_DUSKRAIN"
    std::string Theme;      // of palette.json, whose colours can be used below
    ::WeatherType WeatherType{};
    Vector3 MainLightRotation{60.6f, 102, 0};
    float MainLightIntensity = 1.05f;
    float ShadowIntensity = 1;
    PaintColor MainLightColor{Color::FromHex(0xFFF3DE)};
    PaintColor FogColor{"Fog"};
    ::MainLightSource MainLightSource = ::MainLightSource::Gradient;
    PaintColor SkyColor{"SkyLight"}, EquatorColor{"SideLight"}, GroundColor{"GroundLight"};
    PaintColor AmbientColor{"SkyLight"};  // replaces those three if MainLightSource is Color
    float FigureLight = 0;                // 1: characters are lit as if by daylight
    std::vector<Template<>> ObjectsToActivate;
};

class WeatherSystemControl : public Component {
public:
    static inline Ref<WeatherSystemControl> Instance;

    const WeatherSettings* CurrentWeatherSettings = nullptr;  // null until the first frame
    bool IsInitialized() const { return _isInitialized; }

    const WeatherSettings* Find(const std::string& weatherID) const;
    void InitializeWeather(const WeatherSettings& settings);  // only the first call has an effect

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<WeatherSettings> _weatherSettings;
    bool _overrideWeatherInit = false;  // initializes without waiting for the level's frame
    bool _isInitialized = false;
};

// Adjusts the light tagged "MainLight".
void SetMainLight(Vector3 angles, Color color, float intensity, float shadow);
// Colours all fog tagged "Fog".
void SetFog(Color color);
