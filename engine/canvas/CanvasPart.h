// Base class of UI components. Each can change how its object and everything below it appears,
// paint something, and take touches.
#pragma once

#include <memory>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Brush;
class Rect;

// A convex shape in canvas units that clips everything outside it.
struct Clip {
    std::vector<Vector2> corners;  // counter-clockwise
    std::shared_ptr<const Clip> outer;

    bool Contains(Vector2 point) const;
};

// Where and how an object on the canvas appears, after the effects of its own parts and of
// everything above it.
struct CanvasState {
    Vector2 origin, right{1, 0}, up{0, 1};  // pose relative to the canvas
    float opacity = 1;
    float light = 1;  // below 1 darkens all colours
    bool isInteractable = true;
    bool blocksTouches = true;
    std::shared_ptr<const Clip> clip;
    Vector2 low{-1e9f, -1e9f}, high{1e9f, 1e9f};  // nothing outside these bounds is visible

    Vector2 ToCanvas(Vector2 point) const { return origin + right * point.x + up * point.y; }
    Vector2 FromCanvas(Vector2 point) const;
    void Enter(const SceneObject& child);  // switches to the child's coordinates
    void Move(Vector2 offset) { origin = ToCanvas(offset); }
    void Grow(float factor, Vector2 around);
    void Narrow(float factor, Vector2 around);  // keeps the height
    bool IsInView(const Rect& rect) const;      // allows for content hanging over the edges
};

class CanvasPart : public Component {
public:
    // Called by the canvas: Apply on all parts of an object, then Paint on each.
    virtual void Apply(CanvasState&, const Rect&) const {}
    virtual void Paint(Brush&, const CanvasState&, const Rect&) const {}
    virtual bool TakesTouches() const { return false; }
};
