#include "engine/canvas/CanvasPart.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Rect.h"

DESCRIBE(CanvasPart, Component)

static float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

bool Clip::Contains(Vector2 point) const {
    for (size_t i = 0; i < corners.size(); ++i) {
        Vector2 from = corners[i], to = corners[(i + 1) % corners.size()];
        if (Cross(to - from, point - from) < 0) return false;
    }
    return !outer || outer->Contains(point);
}

Vector2 CanvasState::FromCanvas(Vector2 point) const {
    float area = Cross(right, up);
    if (area == 0) return {1e9f, 1e9f};  // seen edge-on: no point is inside
    Vector2 offset = point - origin;
    return {Cross(offset, up) / area, Cross(right, offset) / area};
}

void CanvasState::Enter(const SceneObject& child) {
    const Vector3& position = child.LocalPosition();
    const Vector3& scale = child.LocalScale();
    Vector3 x = child.LocalRotation() * Vector3{scale.x, 0, 0};
    Vector3 y = child.LocalRotation() * Vector3{0, scale.y, 0};
    origin = ToCanvas({position.x, position.y});
    Vector2 newRight = right * x.x + up * x.y;
    up = right * y.x + up * y.y;
    right = newRight;
}

void CanvasState::Grow(float factor, Vector2 around) {
    Vector2 fixed = ToCanvas(around);
    right *= factor;
    up *= factor;
    origin = fixed - right * around.x - up * around.y;
}

void CanvasState::Narrow(float factor, Vector2 around) {
    Vector2 fixed = ToCanvas(around);
    right *= factor;
    origin = fixed - right * around.x - up * around.y;
}

bool CanvasState::IsInView(const Rect& rect) const {
    constexpr float overhang = 200;
    Vector2 min = rect.Min(), max = rect.Max(), middle = ToCanvas((min + max) * 0.5f);
    Vector2 half = (max - min) * 0.5f;
    Vector2 reach{std::abs(right.x * half.x) + std::abs(up.x * half.y) + overhang,
                  std::abs(right.y * half.x) + std::abs(up.y * half.y) + overhang};
    return middle.x - reach.x < high.x && middle.x + reach.x > low.x &&
           middle.y - reach.y < high.y && middle.y + reach.y > low.y;
}
