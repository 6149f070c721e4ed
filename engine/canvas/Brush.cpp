#include "engine/canvas/Brush.h"

#include <span>

#include "engine/canvas/Label.h"

static std::array<uint8_t, 4> Bytes(Color color, const CanvasState& state) {
    auto byte = [](float value) { return uint8_t(std::lround(Clamp01(value) * 255)); };
    return {byte(color.r * state.light), byte(color.g * state.light), byte(color.b * state.light),
            byte(color.a * state.opacity)};
}

static Vector2 Texel(const AtlasRegion& part, Vector2 at) {  // `at` is 0 to 1, with y up
    return {float(part.x) + at.x * float(part.width),
            float(part.y) + (1 - at.y) * float(part.height)};
}

void Brush::Add(std::vector<Corner> corners, const CanvasState& state, const CanvasVertex& paint) {
    if (paint.color[3] == 0 && paint.outline[3] == 0) return;  // invisible, such as a touch area
    // Clips the shape against each edge in turn, discarding what is to its right.
    for (const Clip* clip = state.clip.get(); clip; clip = clip->outer.get()) {
        for (size_t edge = 0; edge < clip->corners.size(); ++edge) {
            Vector2 from = clip->corners[edge];
            Vector2 along = clip->corners[(edge + 1) % clip->corners.size()] - from;
            auto depthOf = [&](Vector2 point) {
                return along.x * (point.y - from.y) - along.y * (point.x - from.x);
            };
            std::vector<Corner> kept;
            for (size_t i = 0; i < corners.size(); ++i) {
                const Corner &a = corners[i], &b = corners[(i + 1) % corners.size()];
                float depthA = depthOf(a.place), depthB = depthOf(b.place);
                if (depthA >= 0) kept.push_back(a);
                if ((depthA >= 0) == (depthB >= 0)) continue;
                float part = depthA / (depthA - depthB);
                kept.push_back({Lerp(a.place, b.place, part), Lerp(a.texel, b.texel, part)});
            }
            corners = std::move(kept);
            if (corners.size() < 3) return;
        }
    }
    auto put = [&](const Corner& corner) {
        CanvasVertex vertex = paint;
        vertex.place = corner.place;
        vertex.texel = corner.texel;
        vertices.push_back(vertex);
    };
    for (size_t i = 2; i < corners.size(); ++i) {
        put(corners[0]);
        put(corners[i - 1]);
        put(corners[i]);
    }
}

void Brush::Shape(const std::vector<Vector2>& corners, const std::vector<Vector2>& texels,
                  const CanvasState& state, Color color) {
    std::vector<Corner> shape;
    for (size_t i = 0; i < corners.size(); ++i)
        shape.push_back({state.ToCanvas(corners[i]), texels[i]});
    CanvasVertex paint;
    paint.color = Bytes(color, state);
    Add(std::move(shape), state, paint);
}

void Brush::Sprite(const AtlasRegion& part, Vector2 fromPart, Vector2 toPart, Vector2 min,
                   Vector2 max, const CanvasState& state, Color color) {
    if (part.width == 0 || max.x <= min.x || max.y <= min.y) return;
    Vector2 low = Texel(part, fromPart), high = Texel(part, toPart);
    Shape({min, {max.x, min.y}, max, {min.x, max.y}}, {low, {high.x, low.y}, high, {low.x, high.y}},
          state, color);
}

void Brush::Area(Vector2 min, Vector2 max, const CanvasState& state, Color color) {
    Shape({min, {max.x, min.y}, max, {min.x, max.y}}, std::vector<Vector2>(4, Atlas::White()),
          state, color);
}

// Rounds up to one of a few shared sizes; otherwise anything that pulses would fill the atlas with
// a copy per frame.
static float RoundUpToStep(float size) {
    return std::pow(2.0f, std::ceil(std::log2(size) * 4) / 4);
}

// Exact for anything shown at the canvas's own scale.
float Brush::DensityFor(const CanvasState& state, float growth) const {
    float scale = state.up.Length() * growth;
    if (std::abs(scale - 1) < 0.001f) return density;
    return density * RoundUpToStep(std::max(scale, 0.05f));
}

void Brush::Write(const TextLayout& text, float size, const Label& label, const CanvasState& state,
                  Vector2 center) {
    float exact = size * state.up.Length() * density;
    if (exact < 1) return;
    bool isResizing = label.HasSizeChanged(exact);
    constexpr int maxPixels = 256;  // a few letters larger than this would fill the atlas
    int pixels = std::min(int(std::lround(isResizing ? RoundUpToStep(exact) : exact)), maxPixels);
    float growth = isResizing || pixels == maxPixels ? exact / float(pixels) : 1;
    bool isLevel = std::abs(state.right.y) < 1e-4f && state.right.x > 0 && state.up.y > 0;
    Vector2 right = state.right.Normalized() * growth / density;
    Vector2 up = state.up.Normalized() * growth / density;
    float outline = label.outline * size / label.FullSize() * state.up.Length() * density / growth;
    auto written =
        std::span(text.letters)
            .first(size_t(std::clamp(label.shown, 0.0f, 1.0f) * float(text.letters.size())));
    auto write = [&](bool isEdge) {
        CanvasVertex paint{};
        paint.isLetter = 1;
        Color edge = label.outlineColor.WithAlpha(label.outlineColor.a * label.color.a);
        if (isEdge) paint.color = paint.outline = Bytes(edge, state);
        for (const PlacedLetter& placed : written) {
            const AtlasRegion& part = Atlas::Letter(label.weight, placed.letter, pixels, outline);
            if (part.width == 0) continue;
            Vector2 pen = state.ToCanvas(center + placed.pen);
            if (isLevel) {  // snap to whole pixels, or the letter would blur
                Vector2 pixel = pen * density + middle;
                pen = (Vector2{std::round(pixel.x), std::round(pixel.y)} - middle) / density;
            }
            Vector2 corner = pen + right * float(part.left) + up * float(part.top);
            Vector2 across = right * float(part.width), down = up * -float(part.height);
            Color color = label.color;
            if (placed.color) color = placed.color->WithAlpha(color.a);
            if (!isEdge) paint.color = Bytes(color, state);
            Add({{corner, Texel(part, {0, 1})},
                 {corner + down, Texel(part, {0, 0})},
                 {corner + down + across, Texel(part, {1, 0})},
                 {corner + across, Texel(part, {1, 1})}},
                state, paint);
        }
    };
    // Outlines go below all letters, so that none covers part of its neighbour.
    if (outline > 0) write(true);
    write(false);
}
