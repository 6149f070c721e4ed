// Plays an effect from content/effects: sparks, smoke, rings. This component only tracks the time;
// the visuals are derived from it, so the game runs the same with or without a window.
#pragma once

#include <optional>
#include <string>

#include "engine/rendering/Drawable.h"

class ContentReader;
class Json;

// The name of an effect. Content is checked for unknown names.
struct EffectName {
    EffectName() = default;
    EffectName(std::string name) : name(std::move(name)) {}

    std::string name;
};
void ReadField(EffectName& field, const Json& json, ContentReader& reader);
Json WriteField(const EffectName& field);

class ParticleEffect : public Drawable {
public:
    EffectName effect;
    bool playsAtOnce = true;        // starts whenever it is enabled
    float speed = 1;                // 0 freezes it
    float size = 1;                 // scales the particles and how far they fly
    Vector3 area = Vector3::One();  // stretches the boxes that particles spawn in
    Color color;                    // multiplies the effect's own

    void Play();             // restarts the effect, unless it is still emitting
    void Stop();             // stops emitting; existing particles live on
    void Clear();            // stops emitting and removes existing particles
    bool IsPlaying() const;  // emitting, or particles are still visible
    bool IsEmitting() const { return isEmitting; }

    // How long it emits, and whether it then repeats: taken from the effect unless set.
    float Duration() const;
    void SetDuration(float seconds) { duration = seconds; }
    bool IsLooping() const;
    void SetLooping(bool loops) { looping = loops; }

    // For rendering.
    float Time() const { return time; }  // since the start, scaled by speed
    float EmittingUntil() const;
    int Run() const { return run; }  // changes with each Clear

private:
    void OnEnable() override;
    void OnFrame() override;

    float duration = -1;
    std::optional<bool> looping;
    float time = 0;
    float stoppedAt = 0;
    bool isEmitting = false;
    int run = 0;
};
