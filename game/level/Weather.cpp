#include "game/level/Weather.h"

#include <set>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/rendering/Drawable.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/RenderSettings.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialRun.h"

DESCRIBE_ENUM(MainLightSource, Color, Gradient)
DESCRIBE(WeatherSettings, void, WeatherID, Theme, WeatherType, MainLightRotation,
         MainLightIntensity, ShadowIntensity, MainLightColor, FogColor, MainLightSource, SkyColor,
         EquatorColor, GroundColor, AmbientColor, FigureLight, ObjectsToActivate)
DESCRIBE(WeatherSystemControl, Component, _weatherSettings, _overrideWeatherInit)

void WeatherSystemControl::CheckContent(ContentReport& report) const {
    std::set<std::string> known;
    for (const WeatherSettings& settings : _weatherSettings)
        report.Check(known.insert(settings.WeatherID).second,
                     Text("two weather settings have the ID ", settings.WeatherID));
}

void WeatherSystemControl::OnCreate() {
    if (!Instance) Instance = this;
}

void WeatherSystemControl::OnFirstFrame() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    const TutorialRun* tutorial = TutorialRun::Present.Get();
    if (!level && !tutorial) return;
    const std::string& wanted = level ? level->WeatherID : tutorial->Weather();
    CurrentWeatherSettings = Find(wanted);
    if (!CurrentWeatherSettings)
        return LogError(Scenes::ActiveName(), " has no weather settings \"", wanted, "\"");
    if (!level || CinematicScene::Instance || _overrideWeatherInit)
        InitializeWeather(*CurrentWeatherSettings);
}

const WeatherSettings* WeatherSystemControl::Find(const std::string& weatherID) const {
    auto found = std::ranges::find(_weatherSettings, weatherID, &WeatherSettings::WeatherID);
    return found == _weatherSettings.end() ? nullptr : &*found;
}

void WeatherSystemControl::InitializeWeather(const WeatherSettings& settings) {
    if (std::exchange(_isInitialized, true)) return;
    if (!settings.Theme.empty()) Palette::UseTheme(settings.Theme);
    SetMainLight(settings.MainLightRotation, settings.MainLightColor.Get(),
                 settings.MainLightIntensity, settings.ShadowIntensity);
    SetFog(settings.FogColor.Get());
    RenderSettings& renderSettings = RenderSettings::Current();
    renderSettings.ambientMode = AmbientMode(settings.MainLightSource);
    renderSettings.ambientColor = settings.AmbientColor.Get();
    renderSettings.skyColor = settings.SkyColor.Get();
    renderSettings.equatorColor = settings.EquatorColor.Get();
    renderSettings.groundColor = settings.GroundColor.Get();
    renderSettings.figureLight = settings.FigureLight;
    for (const Template<>& part : settings.ObjectsToActivate) Create(part, object->Position());
}

void SetMainLight(Vector3 angles, Color color, float intensity, float shadow) {
    SceneObject* sun = Scenes::FindByTag("MainLight");
    Light* light = sun ? sun->Get<Light>() : nullptr;
    if (!light) return;
    sun->SetRotation(Quaternion::Euler(angles.x, angles.y, angles.z));
    light->color = color;
    light->intensity = intensity;
    light->shadowStrength = shadow;
}

void SetFog(Color color) {
    for (SceneObject* fog : Scenes::FindAllByTag("Fog"))
        if (Drawable* drawn = fog->Get<Drawable>()) drawn->material.SetColor("_BaseColor", color);
}
