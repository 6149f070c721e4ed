#include "game/level/WeatherController.h"

#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/rendering/RenderSettings.h"
#include "game/level/Weather.h"

using GamesparksData::WeatherConfiguration;

DESCRIBE(WeatherDataContainer, void, WeatherConfigurations)
DESCRIBE(WeatherSceneObject, void, objectToActivate, enabledData)
DESCRIBE(SceneWeatherObject, Component, ObjectServerID, weatherEnableData)
DESCRIBE(WeatherController, Component, defaultConfig, weatherSceneObjects, _isCinematic, _Enabled)

void SceneWeatherObject::ApplyWeather(GamesparksData::WeatherType type) {
    auto entry =
        std::ranges::find(weatherEnableData, type, &GamesparksData::WeatherEnableData::type);
    if (entry != weatherEnableData.end()) object->SetActive(entry->enabled);
}

void WeatherController::OnFirstFrame() {
    if (!_Enabled) return;
    _UseDefault = true;
    if (!defaultConfig) return;
    const WeatherConfiguration& weather = *defaultConfig;
    const std::string& extra = weather.weatherPrefabResource;
    if (!extra.empty() && Content::FindFile("templates", extra))
        weatherObject = Create(TemplateNamed(extra), Vector3{});
    SetMainLight(weather.MainLightRotation, weather.MainLightColor.Color(),
                 weather.MainLightIntensity, weather.shadowIntencity);
    SetFog(weather.fogColor.Color().WithAlpha(1));
    SetAmbient();
    for (auto* part : Scenes::FindAll<SceneWeatherObject>(true)) part->ApplyWeather(weather.type);
}

void WeatherController::OnFrame() {
    if (defaultConfig) SetAmbient();
}

void WeatherController::SetAmbient() const {
    const WeatherConfiguration& weather = *defaultConfig;
    RenderSettings& renderSettings = RenderSettings::Current();
    renderSettings.ambientMode = AmbientMode(weather.source);
    if (renderSettings.ambientMode == AmbientMode::Color) {
        renderSettings.ambientColor = weather.ambientColor.Color();
        return;
    }
    renderSettings.skyColor = weather.skyColor.Color();
    renderSettings.equatorColor = weather.equatorColor.Color();
    renderSettings.groundColor = weather.groundColor.Color();
}
