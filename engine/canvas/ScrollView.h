// Shows a part of a larger rectangle, which follows the finger, glides on and springs back from its
// ends.
#pragma once

#include "engine/Event.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Touches.h"

class ScrollView : public Mask, public DragReceiver, public WheelReceiver {
public:
    Ref<Rect> content;  // a child
    bool isHorizontal = false;
    bool isVertical = true;
    bool isBound = true;   // springs back; else it may be moved without end
    float glide = 0.135f;  // the part of its speed that is left after a second
    Vector2 velocity;      // in units a second

    // (0, 0) shows the lower left end, (1, 1) the upper right one; beyond that it is pulled past
    // it.
    Vector2 Position() const;
    void SetPosition(Vector2 position);
    Event<Vector2> scrolled;  // with the new position

    void OnDragBegin(const PointerEvent& pointer) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnDragEnd(const PointerEvent& pointer) override;
    void OnWheel(float lines) override;

protected:
    void OnEnable() override {}
    void OnDisable() override { isDragged = false; }
    void OnLateFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    Vector2 Overshoot() const;  // what would bring the content back between its ends
    Vector2 Along(Vector2 move) const {
        return {isHorizontal ? move.x : 0, isVertical ? move.y : 0};
    }

    bool isDragged = false;
    Vector2 grabbedAt, grabbedOffset;  // the pointer, and the content, when the drag began
    Vector2 lastOffset;
};
