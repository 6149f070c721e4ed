#include "engine/canvas/Mask.h"

#include "engine/Describe.h"
#include "engine/canvas/Rect.h"

DESCRIBE(Mask, CanvasPart, radius)

void Mask::Apply(CanvasState& state, const Rect& rect) const {
    Vector2 min = rect.Min(), max = rect.Max();
    float round = std::clamp(radius, 0.0f, std::min(max.x - min.x, max.y - min.y) / 2);
    int steps = round > 0 ? 8 : 0;  // per corner
    auto clip = std::make_shared<Clip>();
    for (int corner = 0; corner < 4; ++corner) {  // starting at the upper right, counter-clockwise
        Vector2 center{corner == 0 || corner == 3 ? max.x - round : min.x + round,
                       corner < 2 ? max.y - round : min.y + round};
        for (int step = 0; step <= steps; ++step) {
            float angle = Pi / 2 * (float(corner) + (steps ? float(step) / float(steps) : 0));
            Vector2 point = center + Vector2{std::cos(angle), std::sin(angle)} * round;
            clip->corners.push_back(state.ToCanvas(point));
        }
    }
    // Mirroring reverses the winding order.
    if (state.right.x * state.up.y - state.right.y * state.up.x < 0)
        std::reverse(clip->corners.begin(), clip->corners.end());
    Vector2 low = state.high, high = state.low;
    for (const Vector2& corner : clip->corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    state.low = {std::max(state.low.x, low.x), std::max(state.low.y, low.y)};
    state.high = {std::min(state.high.x, high.x), std::min(state.high.y, high.y)};
    clip->outer = state.clip;
    state.clip = std::move(clip);
}
