// What a component of the interface has a say in: how it changes its object and everything below,
// what it paints, where it can be touched.
#pragma once

#include <memory>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Brush;
class Rect;

// A convex shape, in the canvas's units, that cuts off whatever reaches beyond it.
struct Clip {
    std::vector<Vector2> corners;  // counter-clockwise
    std::shared_ptr<const Clip> outer;

    bool Holds(Vector2 point) const;
};

// What an object of the canvas has from itself and everything above it.
struct CanvasState {
    Vector2 origin, right{1, 0}, up{0, 1};  // its pose, seen from the canvas
    float opacity = 1;
    float light = 1;  // below 1 all its colours are darker
    bool isInteractable = true;
    bool blocksTouches = true;
    std::shared_ptr<const Clip> clip;
    Vector2 low{-1e9f, -1e9f}, high{1e9f, 1e9f};  // whatever lies outside is not seen

    Vector2 ToCanvas(Vector2 point) const { return origin + right * point.x + up * point.y; }
    Vector2 FromCanvas(Vector2 point) const;
    void Enter(const SceneObject& child);  // becomes the child's, before its own parts have a say
    void Move(Vector2 way) { origin = ToCanvas(way); }
    void Grow(float factor, Vector2 around);
    void Narrow(float factor, Vector2 around);  // and as high as before
    bool Sees(const Rect& rect) const;          // or something that hangs over its edges a little
};

class CanvasPart : public Component {
public:
    // For the canvas, which asks all parts of an object before it paints any of them.
    virtual void Apply(CanvasState&, const Rect&) const {}
    virtual void Paint(Brush&, const CanvasState&, const Rect&) const {}
    virtual bool TakesTouches() const { return false; }
};
