// A sprite as described by a file in content/sprites: layered shapes around its centre, y up.
//     { "size": [96, 96], "border": 40, "shapes": [
//         { "box": [96, 96], "round": 40, "color": "#1D2440" },
//         { "circle": 30, "at": [0, 4], "color": "#FFD84A", "below": "#FF9A3D", "line": 6 } ] }
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/Layouts.h"

struct SpriteBitmap {
    // Shapes are drawn this far beyond the sprite's size: texture filtering blends neighbouring
    // pixels, which would otherwise leave a bright line between two adjacent sprites.
    static constexpr int Margin = 1;
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;  // RGBA, premultiplied
};

// Each shape has one form: a box, circle, star, polygon or path.
struct SpriteShape {
    Vector2 box;                   // width and height
    float circle = 0;              // radius
    int star = 0;                  // points
    std::vector<Vector2> polygon;  // corners
    std::string path;              // "M 0 0 L 10 0 C 1 2 3 4 5 6 Q 1 2 3 4 Z"

    Vector2 at;
    float turn = 0;  // degrees, counter-clockwise
    Vector2 stretch{1, 1};
    float round = 0;           // corner radius; polygons, stars and paths grow by it
    float radius = 0;          // of a star's points
    float inner = 0.5f;        // of a star's inner corners, as a fraction of the radius
    float line = 0;            // if above 0, only the outline is drawn, this wide
    float from = 0, to = 360;  // of a circle: degrees from the top, clockwise
    float soft = 0;            // how far its edge fades
    Color color;
    std::optional<Color> below;  // colour at the bottom, for a gradient
    bool cuts = false;           // erases what is beneath it
};

class SpriteArt {
public:
    static const SpriteArt* Find(const std::string& name);  // null if missing, logged once

    SpriteBitmap Draw(float density) const;  // pixels per unit

    Vector2 size{96, 96};
    float finest = 0;       // maximum pixels per unit, if above 0: large soft sprites need few
    Margins border;         // edges that keep their width when the sprite is stretched
    bool isHollow = false;  // a frame: nothing is drawn between these edges
    std::vector<SpriteShape> shapes;
};
