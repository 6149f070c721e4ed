// Collects what a canvas shows as triangles over the atlas, in the canvas's units.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/Atlas.h"
#include "engine/canvas/CanvasPart.h"

class Label;
struct TextLayout;

struct CanvasVertex {
    Vector2 place;
    Vector2 texel;  // in the atlas, in its pixels
    std::array<uint8_t, 4> color;
    std::array<uint8_t, 4> outline;  // of a letter
    float isLetter = 0;
};

class Brush {
public:
    // `density`: pixels of the screen for each unit; `middle`: the pixel in the canvas's middle.
    Brush(float density, Vector2 middle) : density(density), middle(middle) {}

    // A part of a sprite, given in parts of its size, onto a box in the state's own units.
    void Sprite(const AtlasPart& part, Vector2 fromPart, Vector2 toPart, Vector2 min, Vector2 max,
                const CanvasState& state, Color color);
    // The same for any convex shape: its corners, and where each lies in the atlas.
    void Shape(const std::vector<Vector2>& corners, const std::vector<Vector2>& texels,
               const CanvasState& state, Color color);
    void Area(Vector2 min, Vector2 max, const CanvasState& state, Color color);
    void Write(const TextLayout& text, float size, const Label& label, const CanvasState& state,
               Vector2 center);

    // How finely a sprite is to be drawn to be sharp there.
    float DensityFor(const CanvasState& state, float growth) const;

    // What follows is taken from a render texture; "" goes back to the atlas.
    void TakeFrom(const std::string& texture) { sources.push_back({vertices.size(), texture}); }

    std::vector<CanvasVertex> vertices;  // three for each triangle
    struct Source {
        size_t first;  // vertex
        std::string texture;
    };
    std::vector<Source> sources;

private:
    struct Corner {
        Vector2 place, texel;
    };
    void Add(std::vector<Corner> corners, const CanvasState& state, const CanvasVertex& paint);

    float density;
    Vector2 middle;
};
