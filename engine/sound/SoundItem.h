// What a named sound is made of, as the files in content/sounds tell it:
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
    float pitch = 440, pitchTo = 0;  // 0: stays
    float bend = 1;                  // below 1 the pitch moves early, above 1 late
    float attack = 0.002f, hold = 0;
    float decay = 8;  // how fast it fades after that; 0 stays
    float gain = 0.5f;
    float duty = 0.5f;                   // of a square
    float filter = 18000, filterTo = 0;  // what lies above is damped
    float ring = 0;                      // 0 to 1: how much the filter stresses its own pitch
    float lowCut = 0;                    // what lies below is damped
    float drive = 0;                     // warms and roughens
    float bell = 0, bellRatio = 2;       // strength and pitch of a second tone that shakes this one
    float bellDecay = 0;                 // and how fast that fades
    float vibrato = 0, vibratoRate = 6;  // part of the pitch; times a second
    float tremolo = 0, tremoloRate = 8;  // part of the strength
};

struct SoundItem {
    std::string name, category;
    std::string like;  // whose voices it takes, changed by the next three
    float pitch = 1;   // factors
    float length = 1;
    float bright = 1;
    float volume = 0;      // decibels above or below the common loudness
    float spread = 0.03f;  // each time it plays, the pitch differs by up to this part
    int variants = 1;      // renderings to choose from; they differ in their noise and shape
    float room = 0.1f;     // how much of it reaches the hall
    float loop = 0;        // seconds of one round; 0 plays once
    float lasts = 0;       // seconds after which a loop ends by itself; 0: when it is stopped
    std::vector<SoundVoice> voices;

    float Duration() const;              // of one round
    SoundItem Tuned(float pitch) const;  // at another pitch, as long as before
};

class SoundItems {
public:
    // None for an unknown name.
    static std::shared_ptr<const SoundItem> Find(const std::string& name);
    static std::vector<std::string> Names();  // sorted
};
