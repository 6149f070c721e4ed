// How long pictures take, which the game's own time does not tell.
#pragma once

#include <algorithm>

class PictureTimer {
public:
    static inline bool hasScreen = false;  // without one nobody waits for pictures
    static inline int shown = 0;           // in the window so far
    static inline double between = 0;      // real seconds from the last but one to the last one

    // What the machine could do, however seldom the screen shows a picture. Whoever measures begins
    // with none. As long as it is on, each picture is waited for.
    static inline bool isOn = false;
    static inline int pictures = 0;
    static inline double seconds = 0;  // for all of them
    struct Timing {
        double seconds;
        double drawing;  // thereof the graphics card alone
    };
    static inline Timing last{};

    static void Start() { isOn = true, pictures = 0, seconds = 0; }
    // Since then. The game's time falls behind where a picture takes very long.
    static double Passed(float gameTime) { return std::max(double(gameTime), seconds); }
    static void Add(const Timing& timing) {
        last = timing;
        seconds += timing.seconds;
        ++pictures;
    }
};
