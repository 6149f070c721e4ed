// Collects what a canvas shows as triangles textured from the atlas, in canvas units.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/canvas/Atlas.h"
#include "engine/canvas/CanvasPart.h"

class Label;
struct TextLayout;

struct CanvasVertex {
    Vector2 place;
    Vector2 texel;  // in atlas pixels
    std::array<uint8_t, 4> color;
    std::array<uint8_t, 4> outline;  // letters only
    float isLetter = 0;
};

class Brush {
public:
    // `density`: screen pixels per unit; `middle`: the pixel at the centre of the canvas.
    Brush(float density, Vector2 middle) : density(density), middle(middle) {}

    // Adds the part of a sprite from `fromPart` to `toPart`, in fractions of its size. It fills the
    // box from `min` to `max`, in the state's own units.
    void Sprite(const AtlasRegion& part, Vector2 fromPart, Vector2 toPart, Vector2 min, Vector2 max,
                const CanvasState& state, Color color);
    // Adds any convex shape; `texels` are the positions of its corners in the atlas.
    void Shape(const std::vector<Vector2>& corners, const std::vector<Vector2>& texels,
               const CanvasState& state, Color color);
    void Area(Vector2 min, Vector2 max, const CanvasState& state, Color color);
    void Write(const TextLayout& text, float size, const Label& label, const CanvasState& state,
               Vector2 center);

    // Returns the pixels per unit at which a sprite must be rasterised to look sharp at `growth`
    // times its own size.
    float DensityFor(const CanvasState& state, float growth) const;

    // Everything added after this samples a render texture; "" switches back to the atlas.
    void UseTexture(const std::string& texture) { sources.push_back({vertices.size(), texture}); }

    std::vector<CanvasVertex> vertices;  // three per triangle
    struct Source {
        size_t first;  // index of its first vertex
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
