#include "game/level/WeatherParts.h"

#include "engine/Clock.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/RenderSettings.h"
#include "engine/sound/Sound.h"
#include "game/level/Weather.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(OnSceneWeatherObject, Component, _turnOnWeatherID)
DESCRIBE(ThunderWeather, Component, mainLightIntencityCurve, evaluationSpeed, ambientTarget,
         intencity, shadowStr, minInterval, maxInterval)
DESCRIBE(CityPoleLight, Component, _minDelayTime, _maxDelayTime, _minBlinkSpeed, _maxBlinkSpeed,
         _minTintAlpha)
DESCRIBE(SandstormSound, Component, noise)
DESCRIBE(LightQuad, Component, SetAnimSpeed)
DESCRIBE(WaveAnimationControl, Component)

// Decorations have their own random numbers, seeded by their position, so that they can't influence
// a fight.
static Random SeededRandom(const SceneObject& object) {
    Vector3 position = object.Position() * 8;
    return Random(
        uint64_t(std::abs(RoundToInt(position.x) * 7919 + RoundToInt(position.z) * 104729)));
}

void OnSceneWeatherObject::Initialize() {
    object->SetActive(true);  // an inactive object can't wait for the weather
    StopRoutine(waiting);
    if (object->IsActive()) waiting = StartRoutine(ShowIfWeatherMatches());
}

void OnSceneWeatherObject::OnFirstFrame() {
    Initialize();
}

Routine OnSceneWeatherObject::ShowIfWeatherMatches() {
    auto isChosen = [] {
        WeatherSystemControl* weather = WeatherSystemControl::Instance.Get();
        return !weather || weather->CurrentWeatherSettings;
    };
    while (!isChosen()) co_await NextFrame();
    const WeatherSystemControl* weather = WeatherSystemControl::Instance.Get();
    bool isWanted = weather && std::ranges::find(_turnOnWeatherID,
                                                 weather->CurrentWeatherSettings->WeatherID) !=
                                   _turnOnWeatherID.end();
    object->SetActive(isWanted);
}

void ThunderWeather::OnFirstFrame() {
    mainLight = Light::Main();
    StartRoutine(Storm());
}

Routine ThunderWeather::Storm() {
    for (Random chance = SeededRandom(*object);;) {
        co_await Seconds(chance.Range(minInterval, maxInterval));
        co_await Strike();
    }
}

Routine ThunderWeather::Strike() {
    Sound::Play("Thunderstorm");
    if (!mainLight) co_return;
    RenderSettings& renderSettings = RenderSettings::Current();
    Color RenderSettings::*const lights[] = {
        &RenderSettings::ambientColor, &RenderSettings::skyColor, &RenderSettings::equatorColor,
        &RenderSettings::groundColor};
    const RenderSettings before = renderSettings;
    const float usualIntensity = mainLight->intensity, usualShadow = mainLight->shadowStrength;
    auto show = [&](float fraction) {
        for (auto light : lights)
            renderSettings.*light = Lerp(before.*light, ambientTarget, fraction);
        mainLight->intensity = Lerp(usualIntensity, intencity, fraction);
        mainLight->shadowStrength = Lerp(usualShadow, shadowStr, fraction);
    };
    for (float time = 0; time < 1 && mainLight; time += FrameTime() * evaluationSpeed) {
        show(mainLightIntencityCurve.At(time));
        co_await NextFrame();
    }
    if (mainLight) show(0);
}

void CityPoleLight::OnFirstFrame() {
    lamp = object->Get<Drawable>();
    if (lamp) bright = lamp->material.GetColor("_TintColor").a;
    OnEnable();
}

// Starts again in each level that uses the lamp: the last one may have ended while it was dark.
void CityPoleLight::OnEnable() {
    if (!lamp) return;
    StopAllRoutines();
    Shine(bright);
    StartRoutine(Blink());
}

void CityPoleLight::Shine(float alpha) {
    Color tint = lamp->material.GetColor("_TintColor");
    lamp->material.SetColor("_TintColor", tint.WithAlpha(alpha));
}

Routine CityPoleLight::Blink() {
    for (Random chance = SeededRandom(*object);;) {
        co_await Seconds(chance.Range(_minDelayTime, _maxDelayTime));
        float speed = chance.Range(_minBlinkSpeed, _maxBlinkSpeed);
        float dark = _minTintAlpha / 255;
        co_await Fade(bright, dark, speed);
        co_await Fade(dark, bright, speed);
    }
}

Routine CityPoleLight::Fade(float from, float to, float speed) {
    for (float fraction = 0; fraction < 1;) {
        fraction += speed * FrameTime();
        Shine(Lerp(from, to, fraction));
        co_await NextFrame();
    }
}

void SandstormSound::OnFirstFrame() {
    wind = OneTimeSound::PlaySingleSound_Looped(noise);
}

void LightQuad::OnFirstFrame() {
    chance = SeededRandom(*object);
}

void LightQuad::SetAnimSpeed() {
    if (auto* animator = object->Get<Animator>()) animator->speed = chance.Range(0.8f, 1.2f);
}

void WaveAnimationControl::StartWaving(bool isNew) {
    Random chance = SeededRandom(*object);
    for (Animator* animator : object->GetAllInChildren<Animator>()) {
        animator->Play("wave", 0, chance.Range(0.2f, 0.8f));
        float size = chance.Range(0.7f, 1.3f);
        if (isNew) animator->object->SetLocalScale(animator->object->LocalScale() * size);
    }
}
