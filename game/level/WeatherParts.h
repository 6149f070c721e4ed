// What comes with the weather and the time of day: objects that only appear in certain weathers,
// lightning, flickering lamps, and things that move in the wind.
#pragma once

#include "engine/Random.h"
#include "engine/animation/Curve.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/services/IPooledObject.h"
#include "game/stage/sound/SoundLoop.h"

class OnSceneWeatherObject : public Component, public IPooledObject {
public:
    void Initialize() override;

protected:
    void OnFirstFrame() override;

private:
    Routine ShowIfWeatherMatches();
    std::vector<std::string> _turnOnWeatherID;
    RoutineHandle waiting;
};

class ThunderWeather : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine Storm();
    Routine Strike();
    Ref<class Light> mainLight;
    Curve mainLightIntencityCurve;  // strength of the flash, over time from 0 to 1
    float evaluationSpeed = 2;      // 1 / seconds that a flash lasts
    Color ambientTarget;
    float intencity = 1.5f, shadowStr = 1;
    float minInterval = 6, maxInterval = 14;  // seconds between strikes
};

class CityPoleLight : public Component {
protected:
    void OnFirstFrame() override;
    void OnEnable() override;

private:
    void Shine(float alpha);
    Routine Blink();
    Routine Fade(float from, float to, float speed);
    float _minDelayTime = 1, _maxDelayTime = 6;     // seconds
    float _minBlinkSpeed = 4, _maxBlinkSpeed = 12;  // fades per second
    float _minTintAlpha = 60;                       // of 255
    Ref<Drawable> lamp;
    float bright = 1;
};

class SandstormSound : public Component {
protected:
    void OnFirstFrame() override;
    void OnDestroy() override { wind = {}; }

private:
    std::string noise = "Desert_Wind";
    SoundLoop wind;
};

class LightQuad : public Component {
public:
    void SetAnimSpeed();

protected:
    void OnFirstFrame() override;

private:
    Random chance{1};
};

// Gives each waving object below it a phase and a size of its own.
class WaveAnimationControl : public Component {
protected:
    void OnFirstFrame() override { StartWaving(true); }
    void OnEnable() override {
        if (HasStarted()) StartWaving(false);
    }

private:
    void StartWaving(bool isNew);
};
