// The texture that holds every letter and sprite shown on the canvases, each rendered at its size
// on the screen.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/canvas/Fonts.h"

// A region of the atlas, in pixels. A letter has its body in the red channel and its body with
// outline in green; a sprite has premultiplied alpha.
struct AtlasRegion {
    int x = 0, y = 0, width = 0, height = 0;
    int left = 0, top = 0;  // for letters: from the pen to the upper left corner
};

class Atlas {
public:
    static constexpr int Size = 2048;

    static const AtlasRegion& Letter(FontWeight weight, char32_t letter, int pixels, float outline);
    // `density` is in pixels per unit of the sprite. Returns an empty region for an unknown name.
    static const AtlasRegion& Sprite(const std::string& name, float density);
    static Vector2 White();  // a position that is plain white

    // For the renderer: four bytes per pixel, and the rows that have changed since the last call.
    static const std::vector<uint8_t>& Pixels();
    static bool TakeChangedRows(int& firstRow, int& rows);
    // Increases when the full atlas is cleared, which invalidates all earlier positions.
    static int Generation();
    static void Clear();
};
