// The definition of a named sound, as written in the files of content/sounds:
//
//     "category": "EnemySound",
//     "sounds": {
//         "Bat_Bounce": { "like": "Boing", "pitch": 1.3, "length": 0.8, "volume": -3 },
//         "Bat_Divide": { "voices": [{ "wave": "Sine", "pitch": 440, "pitchTo": 220 }] }
//     }
#pragma once

#include <memory>
#include <string>
#include <vector>

enum class Waveform { Sine, Triangle, Saw, Square, Noise };

// One tone or noise of a sound. Times are in seconds, pitches and filters in Hz.
struct SoundVoice {
    Waveform wave = Waveform::Sine;
    float start = 0, length = 0.2f;
    float pitch = 440, pitchTo = 0;  // pitchTo 0: constant
    float bend = 1;                  // below 1 the pitch changes early, above 1 late
    float attack = 0.002f, hold = 0;
    float decay = 8;  // how fast it fades after attack and hold; 0: not at all
    float gain = 0.5f;
    float duty = 0.5f;                   // of a square wave
    float filter = 18000, filterTo = 0;  // cuts off frequencies above; filterTo 0: constant
    float ring = 0;                      // 0 to 1: resonance of the filter
    float lowCut = 0;                    // cuts off frequencies below
    float drive = 0;                     // distortion: warmer and rougher
    float bell = 0, bellRatio = 2;       // strength and relative pitch of a tone that modulates it
    float bellDecay = 0;                 // how fast the modulation fades
    float vibrato = 0, vibratoRate = 6;  // depth, as a fraction of the pitch; times per second
    float tremolo = 0, tremoloRate = 8;  // depth, as a fraction of the volume
};

struct SoundItem {
    std::string name, category;
    std::string like;  // the sound whose voices it reuses, changed by the three factors below
    float pitch = 1;   // factors
    float length = 1;
    float bright = 1;
    float volume = 0;      // decibels above or below the common loudness
    float spread = 0.03f;  // each time it plays, the pitch varies by up to this fraction
    int variants = 1;      // how many renderings to choose from; their noise and shape differ
    float room = 0.1f;     // how much of it goes to the reverb
    float loop = 0;        // length of the loop in seconds; 0: plays once
    float lasts = 0;       // seconds after which a loop ends by itself; 0: never
    std::vector<SoundVoice> voices;

    float Duration() const;              // of one pass, for loops
    SoundItem Tuned(float pitch) const;  // at another pitch, with the same length
};

class SoundItems {
public:
    // Returns null for an unknown name.
    static std::shared_ptr<const SoundItem> Find(const std::string& name);
    static std::vector<std::string> Names();  // sorted
};
