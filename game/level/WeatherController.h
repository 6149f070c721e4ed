// No scene of the game uses this: one fixed weather for scenes without a level record, in the
// format of the backend's cinematic scenes.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Object.h"
#include "game/backend/records/Hazards.h"

class Light;

struct WeatherDataContainer {
    std::vector<GamesparksData::WeatherConfiguration> WeatherConfigurations;
};

struct WeatherSceneObject {
    Ref<SceneObject> objectToActivate;
    std::vector<GamesparksData::WeatherEnableData> enabledData;
};

// Shown or hidden in the weathers listed here, and left as it is in all others.
class SceneWeatherObject : public Component {
public:
    std::string ObjectServerID;
    std::vector<GamesparksData::WeatherEnableData> weatherEnableData;
    void ApplyWeather(GamesparksData::WeatherType type);
};

class WeatherController : public Component {
public:
    std::optional<GamesparksData::WeatherConfiguration> defaultConfig;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void SetAmbient() const;
    std::vector<WeatherSceneObject> weatherSceneObjects;
    Ref<SceneObject> weatherObject;  // rain, snow
    bool _isCinematic = false, _Enabled = false, _UseDefault = false;
};
