// What weather and hour bring along: things that are only there at certain hours, lightning, lamps
// that flicker, and what moves in the wind.
#pragma once

#include "engine/Random.h"
#include "engine/animation/Curve.h"
#include "engine/picture/ParticleEffect.h"
#include "game/services/IPooledObject.h"
#include "game/stage/sound/SoundLoop.h"

class OnSceneWeatherObject : public Component, public IPooledObject {
public:
    void Initialize() override;

protected:
    void OnFirstFrame() override;

private:
    Routine ShowInItsWeather();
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
    Curve mainLightIntencityCurve;  // over 0 to 1: how far everything is in the flash
    float evaluationSpeed = 2;      // strikes a second
    Color ambientTarget;
    float intencity = 1.5f, shadowStr = 1;
    float minInterval = 6, maxInterval = 14;  // seconds
};

class CityPoleLight : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine Blink();
    Routine Fade(float from, float to, float speed);
    float _minDelayTime = 1, _maxDelayTime = 6;     // seconds
    float _minBlinkSpeed = 4, _maxBlinkSpeed = 12;  // fades a second
    float _minTintAlpha = 60;                       // of 255
    Ref<Drawn> lamp;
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

// Moves all that waves below it, each in its own time and size.
class WaveAnimationControl : public Component {
protected:
    void OnFirstFrame() override;
};
