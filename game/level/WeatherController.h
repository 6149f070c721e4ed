// No scene of the game uses this: one fixed weather for scenes that no level record describes, in
// the format of the backend's cinematic scenes.
#pragma once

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

// Is there, or not, at certain hours; at all others it stays as it is.
class SceneWeatherObject : public Component {
public:
    std::string ObjectServerID;
    std::vector<GamesparksData::WeatherEnableData> weatherEnableData;
    void Follow(GamesparksData::WeatherType type);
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
