#include "game/settings/PostProcessSettings.h"

#include "game/GameSettings.h"
#include "game/level/Weather.h"
#include "game/settings/GraphicsSettings.h"

DESCRIBE(PostProcessVolumeData, void, WeatherIDS, PostProcessProfile)
DESCRIBE(PostProcessSettings, Component, PostProcesses)

Routine PostProcessSettings::WaitForWeather() {
    auto isChosen = [] {
        WeatherSystemControl* weather = WeatherSystemControl::Instance.Get();
        return !weather || weather->CurrentWeatherSettings;
    };
    while (!isChosen()) co_await NextFrame();
    UpdateEffects();
}

void PostProcessSettings::UpdateEffects() {
    const WeatherSystemControl* weather = WeatherSystemControl::Instance.Get();
    const ColorEffects* profile = nullptr;
    if (weather && weather->CurrentWeatherSettings && GraphicsSettings::HasEffects())
        for (const PostProcessVolumeData& entry : PostProcesses)
            if (std::ranges::find(entry.WeatherIDS, weather->CurrentWeatherSettings->WeatherID) !=
                entry.WeatherIDS.end())
                profile = &entry.PostProcessProfile;
    ColorEffects& effects = RenderSettings::Current().effects;
    effects = profile ? *profile : ColorEffects();
    bool isUltra = GameSettings::SelectedGraphicsQuality == GraphicsQuality::Ultra;
    effects.adjustments.isOn &= profile && GameSettings::isColorAdjustmentsEnabled;
    effects.liftGammaGain.isOn &= profile && GameSettings::isLiftGammaGainEnabled;
    effects.tones.isOn &= profile && GameSettings::isShadowsMidtonesEnabled;
    effects.vignette.isOn &= profile && GameSettings::isVignetteEnabled;
    effects.bloom.isOn = profile && (isUltra || GameSettings::isBloomEnabled);
}
