// Routes fingers and the mouse to the UI elements under them. A finger belongs to the topmost
// element it went down on until it is lifted.
#pragma once

#include <vector>

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

struct PointerEvent {
    int finger = 0;
    Vector2 position;  // in screen points
    Vector2 pressedAt;
    Vector2 moved;             // since the last frame
    Ref<SceneObject> touched;  // the element the finger went down on
};

// Implemented by components that respond to touches. The call goes to the touched object or, if it
// lacks the interface, to its nearest parent that has it.
class PointerDownReceiver {
public:
    virtual void OnPointerDown(const PointerEvent& pointer) = 0;
};
class PointerUpReceiver {  // for the finger that went down on it, wherever it is lifted
public:
    virtual void OnPointerUp(const PointerEvent& pointer) = 0;
};
class PointerClickReceiver {  // pressed and lifted on it, without a drag in between
public:
    virtual void OnPointerClick(const PointerEvent& pointer) = 0;
    // Players tap quickly to skip or close something. If this appears in its place, or was beneath
    // it, it can ignore the rest of these taps.
    virtual bool IgnoresHastyTaps() const { return false; }
};
class DragReceiver {
public:
    virtual void OnDragBegin(const PointerEvent& pointer) = 0;
    virtual void OnDrag(const PointerEvent& pointer) = 0;
    virtual void OnDragEnd(const PointerEvent& pointer) = 0;
};
class WheelReceiver {  // under the mouse
public:
    virtual void OnWheel(float lines) = 0;
};

class Touches {
public:
    // A finger that moves further than this, in points, is dragging and no longer clicks.
    static constexpr float DragDistance = 16;

    // Everything touchable at a point of the screen, topmost first.
    static std::vector<SceneObject*> ElementsAt(Vector2 screenPoint);

    static void Route();  // called once per frame
    static void Reset();
};
