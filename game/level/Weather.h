// The hour and the weather of a level: its light, its mist and what falls from the sky. The level's
// record names one of the settings that its scene knows.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"
#include "engine/picture/Palette.h"
#include "game/Enumerations.h"

enum class MainLightSource { Color = 0, Gradient = 1 };

struct WeatherSettings {
    std::string WeatherID;  // world and hour: "JUNGLE", "SNOW_DUSKRAIN"
    std::string Theme;      // of palette.json; a colour below may name one of its colours
    ::WeatherType WeatherType{};
    Vector3 MainLightRotation{60.6f, 102, 0};
    float MainLightIntensity = 1.05f;
    float ShadowIntensity = 1;
    PaintColor MainLightColor{Color::FromHex(0xFFF3DE)};
    PaintColor FogColor{"Fog"};
    ::MainLightSource MainLightSource = ::MainLightSource::Gradient;
    PaintColor SkyColor{"SkyLight"}, EquatorColor{"SideLight"}, GroundColor{"GroundLight"};
    PaintColor AmbientColor{"SkyLight"};  // in place of the three, without a gradient
    float FigureLight = 0;                // 1: whoever fights is lit as by day
    std::vector<Template<>> ObjectsToActivate;
};

class WeatherSystemControl : public Component {
public:
    static inline Ref<WeatherSystemControl> Instance;

    const WeatherSettings* CurrentWeatherSettings = nullptr;  // none until its first frame
    bool IsInitialized() const { return _isInitialized; }

    const WeatherSettings* Find(const std::string& weatherID) const;
    void InitializeWeather(const WeatherSettings& settings);  // one weather a level

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<WeatherSettings> _weatherSettings;
    bool _overrideWeatherInit = false;  // else the level's frame comes first
    bool _isInitialized = false;
};

// The light tagged "MainLight" as a weather wants it.
void SetMainLight(Vector3 angles, Color color, float intensity, float shadow);
// All mist tagged "Fog".
void SetFog(Color color);
