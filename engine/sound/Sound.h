// Plays the game's sounds by name. Their definitions are in content/sounds. An unknown name stays
// silent and is logged once.
#pragma once

#include <optional>
#include <string>

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

struct SoundOptions {
    float volume = 1;                 // multiplies the sound's own
    float pitch = 1;                  // 2 is an octave higher, and half as long
    float delay = 0;                  // seconds until it starts
    float startTime = 0;              // seconds to skip at the beginning
    bool isOnce = false;              // plays a loop only once
    Ref<SceneObject> on;              // follows this object; loops end when it is gone or inactive
    std::optional<Vector3> position;  // plays at this place
};

// Refers to a playing sound; false once it has ended, or if nothing was played.
class SoundHandle {
public:
    explicit operator bool() const;
    void SetVolume(float volume) const;
    void SetPitch(float pitch) const;
    void Stop(float fade = 0.03f) const;

private:
    friend class Sound;
    int number = 0;
};

class Sound {
public:
    static SoundHandle Play(const std::string& name, const SoundOptions& options = {});
    static SoundHandle Play(const std::string& name, float volume, float delay = 0,
                            float startTime = 0);
    static SoundHandle PlayOn(const std::string& name, SceneObject* object);

    static void Stop(const std::string& name, float fade = 0.03f);  // every playing instance
    static void StopAll(float fade = 0.03f);
    static bool IsPlaying(const std::string& name);
    static bool Exists(const std::string& name);

    // These also affect sounds that are already playing. Volumes range from 0 to 1; categories
    // start at 1.
    static void SetVolume(float volume);  // of everything, including music
    static float Volume();
    static void SetCategoryVolume(const std::string& category, float volume);
    static float CategoryVolume(const std::string& category);
    static void SetBaseVolume(const std::string& name, float volume);  // of one sound

    // Positioned sounds get their volume and panning relative to this object. Without a listener
    // they all sound close.
    static void SetListener(SceneObject* listener);

    static void Advance();  // call once per frame
    static void Reset();    // stops all sounds and restores the initial volumes
};
