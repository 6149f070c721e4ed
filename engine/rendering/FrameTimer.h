// Measures how long frames really take, which the game's own clock doesn't tell.
#pragma once

#include <algorithm>

class FrameTimer {
public:
    static inline bool hasScreen = false;   // false without a window: frame rates don't matter then
    static inline int shown = 0;            // frames shown in the window so far
    static inline double lastInterval = 0;  // real seconds between the last two of them

    // Measures what the machine could achieve, regardless of the screen's refresh rate. While
    // `isOn` is set, every frame waits for the graphics card to finish. Start resets the totals.
    static inline bool isOn = false;
    static inline int frames = 0;
    static inline double seconds = 0;  // total for these frames
    struct Timing {
        double seconds;
        double drawing;  // the part spent waiting for the graphics card
    };
    static inline Timing last{};

    static void Start() { isOn = true, frames = 0, seconds = 0; }
    // Returns the seconds since Start. `gameTime` is what the game's clock has counted since then:
    // too little when frames take very long.
    static double Passed(float gameTime) { return std::max(double(gameTime), seconds); }
    static void Add(const Timing& timing) {
        last = timing;
        seconds += timing.seconds;
        ++frames;
    }
};
