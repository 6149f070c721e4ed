// Measures how long frames really take, which the game's own clock doesn't tell.
#pragma once

#include <algorithm>

class FrameTimer {
public:
    static inline bool hasScreen = false;  // false without a window: frame rates don't matter then
    static inline int shown = 0;           // frames shown in the window so far
    static inline double between = 0;      // real seconds between the last two of them

    // What the machine could achieve, regardless of the screen's refresh rate. Start begins a new
    // measurement. While it is on, every frame waits for the graphics card to finish.
    static inline bool isOn = false;
    static inline int pictures = 0;
    static inline double seconds = 0;  // total for these frames
    struct Timing {
        double seconds;
        double drawing;  // the part spent waiting for the graphics card
    };
    static inline Timing last{};

    static void Start() { isOn = true, pictures = 0, seconds = 0; }
    // Seconds since Start. The game's clock falls behind when frames take very long.
    static double Passed(float gameTime) { return std::max(double(gameTime), seconds); }
    static void Add(const Timing& timing) {
        last = timing;
        seconds += timing.seconds;
        ++pictures;
    }
};
