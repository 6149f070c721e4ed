// The screen as the game sees it: always 1080 points wide, whatever the window's size, so that
// swipes and distances mean the same everywhere.
#pragma once

#include "engine/Math.h"

class Screen {
public:
    static constexpr float Width = 1080;
    static float Height() { return Width / Aspect(); }
    static Vector2 Size() { return {Width, Height()}; }
    static float Aspect();                // width / height
    static float PixelsPerPoint();        // resolution; for rendering only
    static void SetPixels(Vector2 size);  // for the window; 1080 x 1920 without one
};
