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

void SceneWeatherObject::Follow(GamesparksData::WeatherType type) {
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
    for (auto* part : Scenes::FindAll<SceneWeatherObject>(true)) part->Follow(weather.type);
}

void WeatherController::OnFrame() {
    if (defaultConfig) SetAmbient();
}

void WeatherController::SetAmbient() const {
    const WeatherConfiguration& weather = *defaultConfig;
    RenderSettings& picture = RenderSettings::Current();
    picture.ambientMode = AmbientMode(weather.source);
    if (picture.ambientMode == AmbientMode::Color) {
        picture.ambientColor = weather.ambientColor.Color();
        return;
    }
    picture.skyColor = weather.skyColor.Color();
    picture.equatorColor = weather.equatorColor.Color();
    picture.groundColor = weather.groundColor.Color();
}
