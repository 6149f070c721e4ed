// A piece of music, ready to play: notes sorted by time, with the samples they need.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/Synthesis.h"

struct MusicNote {
    uint32_t start = 0, length = 0;  // in samples
    uint32_t track = 0;
    uint32_t sound = 0;  // an index into the score's sounds
    float speed = 1;     // playback speed, which sets the pitch
    float strength = 1;
    float chance = 1;  // the probability that it is played
};

struct MusicTrack {
    int level = 1, lastLevel = 99;  // the range of levels in which it plays
    float left = 1, right = 1;
    float room = 0.3f;
    float release = 0.3f;  // seconds that a released note takes to fade out
};

struct MusicScore {
    std::string name;
    uint32_t bar = 0, length = 0;  // in samples
    std::vector<MusicTrack> tracks;
    std::vector<MusicNote> notes;
    std::vector<std::shared_ptr<const Samples>> sounds;
};
