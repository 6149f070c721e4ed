#include "engine/canvas/Touches.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/Steps.h"
#include "engine/canvas/CanvasWalk.h"

// A finger that is down, and the components that receive its events.
struct HeldFinger {
    PointerEvent pointer;
    Ref<PointerDownReceiver> pressed;
    Ref<PointerUpReceiver> released;
    Ref<PointerClickReceiver> clicked;
    Ref<DragReceiver> dragged;
    bool isDragging = false;
};
static std::vector<HeldFinger> fingers;

static struct {
    Ref<PointerClickReceiver> target;
    Vector2 position;
    double at = -1;
    double followedAt = -1;  // by taps that were ignored
} lastTap;

// Calls a receiver, unless it has been disabled in the meantime.
template <class Receiver, class Call>
static void Notify(const Ref<Receiver>& receiver, const char* what, Call&& call) {
    auto* component = dynamic_cast<Component*>(receiver.Get());
    if (component && component->IsActiveAndEnabled())
        Guarded(component, what, [&] { call(*receiver); });
}

static std::vector<SceneObject*> ElementsOn(const Canvas& canvas, Vector2 screenPoint) {
    std::vector<SceneObject*> found;
    Vector2 point = canvas.FromScreen(screenPoint);
    WalkCanvas(canvas, [&](SceneObject& object, const Rect& rect, const CanvasState& state,
                           const CanvasParts& parts) {
        if (!state.blocksTouches) return false;
        bool takes = std::any_of(parts.begin(), parts.end(),
                                 [](const CanvasPart* part) { return part->TakesTouches(); });
        if (!takes || (state.clip && !state.clip->Contains(point))) return true;
        Vector2 own = state.FromCanvas(point), min = rect.Min(), max = rect.Max();
        if (own.x >= min.x && own.y >= min.y && own.x < max.x && own.y < max.y)
            found.push_back(&object);
        return true;
    });
    return found;
}

std::vector<SceneObject*> Touches::ElementsAt(Vector2 screenPoint) {
    std::vector<SceneObject*> all;
    for (const Canvas* canvas : Canvas::All()) {
        std::vector<SceneObject*> found = ElementsOn(*canvas, screenPoint);
        all.insert(all.end(), found.begin(), found.end());
    }
    std::reverse(all.begin(), all.end());
    return all;
}

template <class Receiver>
static Ref<Receiver> Nearest(SceneObject* object) {
    for (; object; object = object->Parent())
        for (Component* component : object->Components())
            if (component->IsActiveAndEnabled())
                if (auto* receiver = dynamic_cast<Receiver*>(component)) return receiver;
    return {};
}

static SceneObject* TopAt(Vector2 screenPoint) {
    std::vector<SceneObject*> parts = Touches::ElementsAt(screenPoint);
    return parts.empty() ? nullptr : parts.front();
}

// Returns whether a press continues a series of quick taps that was meant for something else.
// Whoever taps on for a second has seen what is there now, and means it.
static bool IsHasty(const HeldFinger& held) {
    constexpr double longestGap = 0.4, longestSeries = 1;  // seconds
    constexpr float reach = 60;                            // points
    double now = UnscaledTime();
    return lastTap.at >= 0 && now - lastTap.at < longestSeries &&
           now - std::max(lastTap.at, lastTap.followedAt) < longestGap &&
           Distance(held.pointer.position, lastTap.position) < reach &&
           held.clicked != lastTap.target;
}

static void Press(HeldFinger& held) {
    SceneObject* touched = TopAt(held.pointer.position);
    held.pointer.touched = touched;
    held.pointer.pressedAt = held.pointer.position;
    held.pressed = Nearest<PointerDownReceiver>(touched);
    held.released = Nearest<PointerUpReceiver>(touched);
    held.clicked = Nearest<PointerClickReceiver>(touched);
    held.dragged = Nearest<DragReceiver>(touched);
    if (IsHasty(held) && !held.clicked) {
        lastTap.at = UnscaledTime();  // what it will hit next hasn't appeared yet
    } else if (IsHasty(held) && held.clicked->IgnoresHastyTaps()) {
        lastTap.followedAt = UnscaledTime();
        held.pressed = {};
        held.clicked = {};
    }
    Notify(held.pressed, "OnPointerDown", [&](auto& to) { to.OnPointerDown(held.pointer); });
}

static void Move(HeldFinger& held) {
    const PointerEvent& pointer = held.pointer;
    if (!held.isDragging && held.dragged &&
        Distance(pointer.position, pointer.pressedAt) > Touches::DragDistance) {
        held.isDragging = true;
        Notify(held.dragged, "OnDragBegin", [&](auto& to) { to.OnDragBegin(pointer); });
    }
    if (held.isDragging) Notify(held.dragged, "OnDrag", [&](auto& to) { to.OnDrag(pointer); });
}

static void Lift(HeldFinger& held) {
    const PointerEvent& pointer = held.pointer;
    bool isClick = !held.isDragging && held.clicked &&
                   Nearest<PointerClickReceiver>(TopAt(pointer.position)) == held.clicked;
    if (held.isDragging)
        Notify(held.dragged, "OnDragEnd", [&](auto& to) { to.OnDragEnd(pointer); });
    Notify(held.released, "OnPointerUp", [&](auto& to) { to.OnPointerUp(pointer); });
    if (!isClick) return;
    lastTap = {held.clicked, pointer.position, UnscaledTime()};
    Notify(held.clicked, "OnPointerClick", [&](auto& to) { to.OnPointerClick(pointer); });
}

static void RouteWheel() {
    if (Input::Wheel() == 0) return;
    SceneObject* below = TopAt(Input::WheelPosition() * Screen::Size());
    Notify(Nearest<WheelReceiver>(below), "OnWheel", [](auto& to) { to.OnWheel(Input::Wheel()); });
}

void Touches::Route() {
    RouteWheel();
    for (const Touch& touch : Input::Touches()) {
        auto known = std::find_if(fingers.begin(), fingers.end(), [&](const HeldFinger& held) {
            return held.pointer.finger == touch.finger;
        });
        if (known == fingers.end()) {
            if (!touch.isNew) continue;  // went down before the last Reset
            fingers.emplace_back().pointer.finger = touch.finger;
            known = fingers.end() - 1;
        }
        HeldFinger held = *known;  // a copy, since the calls may change `fingers`
        held.pointer.position = touch.position * Screen::Size();
        held.pointer.moved = touch.moved * Screen::Size();
        if (touch.isNew) {
            // Presses where the finger went down, even if it has moved within the same frame.
            held.pointer.position -= held.pointer.moved;
            Press(held);
            held.pointer.position += held.pointer.moved;
        }
        if (touch.moved != Vector2{}) Move(held);
        if (touch.isOver) Lift(held);
        std::erase_if(fingers, [&](auto& other) { return other.pointer.finger == touch.finger; });
        if (!touch.isOver) fingers.push_back(held);
    }
}

void Touches::Reset() {
    fingers.clear();
    lastTap = {};
}
