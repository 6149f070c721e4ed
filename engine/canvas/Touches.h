// Brings fingers and mouse to what lies under them on the canvases. A finger belongs to the topmost
// part it went down on until it is lifted.
#pragma once

#include <vector>

#include "engine/Math.h"
#include "engine/Object.h"

class SceneObject;

struct PointerEvent {
    int finger = 0;
    Vector2 position;  // on the screen, in its points
    Vector2 pressedAt;
    Vector2 moved;             // since the last frame
    Ref<SceneObject> touched;  // the part that the finger went down on
};

// Components that take part in touches implement these. The part that was touched gets the call, or
// else the nearest of its parents that has the interface.
class PointerDownReceiver {
public:
    virtual void OnPointerDown(const PointerEvent& pointer) = 0;
};
class PointerUpReceiver {  // of the finger that went down on it, wherever it is lifted
public:
    virtual void OnPointerUp(const PointerEvent& pointer) = 0;
};
class PointerClickReceiver {  // pressed and lifted on it, without a drag in between
public:
    virtual void OnPointerClick(const PointerEvent& pointer) = 0;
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
    // A finger that moves further than this, in points, drags and no longer clicks.
    static constexpr float DragDistance = 16;

    // Everything at a point of the screen that can be touched, topmost first.
    static std::vector<SceneObject*> PartsAt(Vector2 screenPoint);

    static void Route();  // for the frame function
    static void Reset();
};
