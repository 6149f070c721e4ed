#include "engine/canvas/ScrollView.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"

DESCRIBE(ScrollView, Mask, content, isHorizontal, isVertical, isBound, glide)

static constexpr float SlowestGlide = 10;  // units a second
static constexpr float WheelStep = 160;

void ScrollView::CheckContent(ContentReport& report) const {
    report.Check(bool(content), "content is missing");
}

// Returns how far content from `low` to `high` must move to be back within its limits; content
// smaller than the view stays at its start.
static float AxisOvershoot(float low, float high, float viewLow, float viewHigh, bool startsHigh) {
    if (high - low <= viewHigh - viewLow) return startsHigh ? viewHigh - high : viewLow - low;
    if (low > viewLow) return viewLow - low;
    return std::max(viewHigh - high, 0.0f);
}

Vector2 ScrollView::Overshoot() const {
    const Rect* view = Rect::Of(*object);
    if (!content || !view) return {};
    const Vector3& place = content->object->LocalPosition();
    Vector2 low = Vector2{place.x, place.y} + content->Min(), high = low + content->Size();
    Vector2 viewLow = view->Min(), viewHigh = view->Max();
    return AllowedMove({AxisOvershoot(low.x, high.x, viewLow.x, viewHigh.x, false),
                        AxisOvershoot(low.y, high.y, viewLow.y, viewHigh.y, true)});
}

static float ScrolledFraction(float low, float size, float viewLow, float viewSize,
                              bool startsHigh) {
    float hidden = size - viewSize;
    if (hidden > 0.01f) return (viewLow - low) / hidden;
    // All of it is visible: it is either at rest or pulled to one side.
    float start = startsHigh ? 1 : 0;
    float moved = startsHigh ? low + size - viewLow - viewSize : low - viewLow;
    return std::abs(moved) < 0.01f ? start : moved > 0 ? -1.0f : 2.0f;
}

Vector2 ScrollView::Position() const {
    const Rect* view = Rect::Of(*object);
    if (!content || !view) return {0, 1};
    const Vector3& place = content->object->LocalPosition();
    Vector2 low = Vector2{place.x, place.y} + content->Min();
    return {ScrolledFraction(low.x, content->Width(), view->Min().x, view->Width(), false),
            ScrolledFraction(low.y, content->Height(), view->Min().y, view->Height(), true)};
}

void ScrollView::SetPosition(Vector2 position) {
    const Rect* view = Rect::Of(*object);
    if (!content || !view) return;
    const Vector3& place = content->object->LocalPosition();
    Vector2 low = Vector2{place.x, place.y} + content->Min();
    Vector2 hidden = content->Size() - view->Size();
    Vector2 wanted = view->Min() - position * hidden;
    if (hidden.x <= 0) wanted.x = view->Min().x;
    if (hidden.y <= 0) wanted.y = view->Max().y - content->Height();
    content->SetOffset(content->Offset() + AllowedMove(wanted - low));
}

static Vector2 InUnits(const SceneObject& object, Vector2 points) {
    const Canvas* canvas = object.GetInParents<Canvas>();
    return canvas ? points / canvas->UnitsToPoints() : points;
}

void ScrollView::OnDragBegin(const PointerEvent& pointer) {
    if (!content || draggingFinger >= 0) return;
    draggingFinger = pointer.finger;
    velocity = {};
    grabbedAt = pointer.position;
    grabbedOffset = content->Offset();
}

void ScrollView::OnDrag(const PointerEvent& pointer) {
    if (draggingFinger < 0) OnDragBegin(pointer);  // the one before it was lifted
    if (pointer.finger != draggingFinger || !content) return;
    Vector2 move = AllowedMove(InUnits(*object, pointer.position - grabbedAt));
    Vector2 before = content->Offset();
    content->SetOffset(grabbedOffset + move);
    if (isBound) {  // resistance grows with the distance past the end
        Vector2 over = -Overshoot(), size = Rect::Of(*object)->Size();
        auto soften = [](float past, float room) {
            float strength = 1 - 1 / (std::abs(past) * 0.55f / std::max(room, 1.0f) + 1);
            return std::copysign(strength * room, past);
        };
        content->SetOffset(content->Offset() - over +
                           Vector2{soften(over.x, size.x), soften(over.y, size.y)});
    }
    Vector2 speed = (content->Offset() - before) / std::max(UnscaledFrameTime(), 0.001f);
    velocity = Lerp(velocity, speed, 0.35f);
}

void ScrollView::OnDragEnd(const PointerEvent& pointer) {
    if (pointer.finger == draggingFinger) draggingFinger = -1;
}

void ScrollView::OnWheel(float lines) {
    if (!content) return;
    Vector2 step{isVertical ? 0 : lines * WheelStep, -lines * WheelStep};
    content->SetOffset(content->Offset() + AllowedMove(step));
    if (isBound) content->SetOffset(content->Offset() + Overshoot());
    velocity = {};
}

void ScrollView::OnLateFrame() {
    if (!content) return;
    float time = UnscaledFrameTime();
    const Touch* finger = Input::Pointer();
    if (finger && finger->isNew && Rect::Of(*object)->Contains(finger->position * Screen::Size()))
        velocity = {};  // a touch stops a gliding list
    if (draggingFinger >= 0) {
        // Keeping the finger still takes the momentum out of a drag.
        if (finger && finger->moved == Vector2{}) velocity *= 0.7f;
    } else {
        Vector2 over = isBound ? Overshoot() : Vector2{};
        auto advance = [&](float& speed, float back) {
            if (back == 0) {
                speed *= std::pow(glide, time);
                if (std::abs(speed) < SlowestGlide) speed = 0;
                return speed * time;
            }
            speed *= std::pow(0.0001f, time);
            float step = speed * time + back * (1 - std::exp(-12 * time));
            if (std::abs(back) > 0.5f) return step;
            speed = 0;
            return back;
        };
        Vector2 step{advance(velocity.x, over.x), advance(velocity.y, over.y)};
        if (step != Vector2{}) content->SetOffset(content->Offset() + AllowedMove(step));
    }
    Vector2 offset = content->Offset();
    if (offset == lastOffset) return;
    lastOffset = offset;
    scrolled.Raise(Position());
}
