// One picture that holds every letter and sprite that the canvases show, each drawn at the size at
// which it is seen.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/canvas/Fonts.h"

// A part of the atlas, in its pixels. A letter has its body in red and its body with outline in
// green; a sprite has colours that are multiplied with their opacity.
struct AtlasPart {
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0;  // of a letter: from the pen to its upper left corner
};

class Atlas {
public:
    static constexpr int Size = 2048;

    static const AtlasPart& Letter(FontWeight weight, char32_t letter, int pixels, float outline);
    // `density`: pixels for each unit of the sprite. Nothing for an unknown name.
    static const AtlasPart& Sprite(const std::string& name, float density);
    static Vector2 White();  // a place that is plain white

    // For whoever shows it: four bytes a pixel, and the rows that have changed since it last asked.
    static const std::vector<uint8_t>& Pixels();
    static bool TakeChange(int& firstRow, int& rows);
    // Rises when the atlas was full and has begun anew: places from before are void.
    static int Generation();
    static void Clear();
};
