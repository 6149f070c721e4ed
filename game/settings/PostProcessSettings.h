// The colour effects of a stage, by its weather. The player can switch them off.
#pragma once

#include "engine/Component.h"
#include "engine/picture/RenderSettings.h"

struct PostProcessVolumeData {
    std::vector<std::string> WeatherIDS;
    ColorEffects PostProcessProfile;
};

class PostProcessSettings : public Component {
public:
    void Follow();  // the player's settings, once the weather is known

protected:
    void OnFirstFrame() override { StartRoutine(WaitForWeather()); }

private:
    Routine WaitForWeather();

    std::vector<PostProcessVolumeData>
        PostProcesses;  // of those for one weather the last one holds
};
