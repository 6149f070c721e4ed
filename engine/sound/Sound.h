// The game's sounds, played by their names. What each one sounds like stands in content/sounds.
// A name that does not exist is silent and told once.
#pragma once

#include <optional>
#include <string>

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

struct SoundOptions {
    float volume = 1;     // times the sound's own
    float pitch = 1;      // 2 is an octave higher, and half as long
    float delay = 0;      // seconds until it starts
    float startTime = 0;  // seconds of its beginning to leave out
    bool isOnce = false;  // one round of what is made to go on
    Ref<SceneObject>
        on;  // is heard from there and follows it; a loop ends when the object goes or is put away
    std::optional<Vector3> position;  // is heard from there
};

// A sound that plays. Reads as none once it has ended, or when nothing was played.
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

    static void Stop(const std::string& name, float fade = 0.03f);  // each one that plays
    static void StopAll(float fade = 0.03f);
    static bool IsPlaying(const std::string& name);
    static bool Exists(const std::string& name);

    // These act on what plays, too. Volumes go from 0 to 1; categories start at 1.
    static void SetVolume(float volume);  // of everything, music included
    static float Volume();
    static void SetCategoryVolume(const std::string& category, float volume);
    static float CategoryVolume(const std::string& category);
    static void SetBaseVolume(const std::string& name, float volume);  // of one sound

    // Whose place decides how loud and from which side placed sounds are heard. Without one they
    // are all near.
    static void SetListener(SceneObject* listener);

    static void Advance();  // once a frame
    static void Reset();    // silence, and every volume as at the start
};
