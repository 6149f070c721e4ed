// How long this machine takes for a picture, however seldom the screen shows one.
#pragma once

class PictureTimer {
public:
    static inline bool hasScreen = false;  // without one nobody waits for pictures
    // Whoever measures begins with none. As long as it is on, each picture is waited for.
    static inline bool isOn = false;
    static inline int pictures = 0;
    static inline double seconds = 0;  // for all of them

    static void Start() { isOn = true, pictures = 0, seconds = 0; }
};
