// A stage's colour effects, which depend on the weather. The player can switch them off.
#pragma once

#include "engine/Component.h"
#include "engine/rendering/RenderSettings.h"

struct PostProcessVolumeData {
    std::vector<std::string> WeatherIDS;
    ColorEffects PostProcessProfile;
};

class PostProcessSettings : public Component {
public:
    void UpdateEffects();  // applies the player's settings, once the weather is known

protected:
    void OnFirstFrame() override { StartRoutine(WaitForWeather()); }

private:
    Routine WaitForWeather();

    std::vector<PostProcessVolumeData> PostProcesses;  // the last match for a weather wins
};
