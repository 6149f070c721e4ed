// Sparks, smoke, rings: an effect of content/effects by its name. Here it only knows its time; what
// is seen follows from that, so a run with a window and one without are the same.
#pragma once

#include <optional>
#include <string>

#include "engine/picture/Drawn.h"

class ContentReader;
class Json;

// The name of an effect. Content is checked for names that do not exist.
struct EffectName {
    EffectName() = default;
    EffectName(std::string name) : name(std::move(name)) {}

    std::string name;
};
void ReadField(EffectName& field, const Json& json, ContentReader& reader);
Json WriteField(const EffectName& field);

class ParticleEffect : public Drawn {
public:
    EffectName effect;
    bool playsAtOnce = true;        // each time it is enabled
    float speed = 1;                // 0 freezes it
    float size = 1;                 // of the particles and how far they fly
    Vector3 area = Vector3::One();  // stretches the boxes that they come out of
    Color color;                    // multiplies the effect's own

    void Play();             // from the start, when it is not playing
    void Stop();             // nothing new comes out; what is out lives on
    void Clear();            // and takes away what is out
    bool IsPlaying() const;  // something comes out or is still to be seen
    bool IsEmitting() const { return isEmitting; }

    // How long something comes out, and whether it then begins again: from the effect unless set.
    float Duration() const;
    void SetDuration(float seconds) { duration = seconds; }
    bool IsLooping() const;
    void SetLooping(bool loops) { looping = loops; }

    // For the picture.
    float Time() const { return time; }  // since it began, in its own speed
    float EmittingUntil() const;
    int Run() const { return run; }  // another number after each Clear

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
