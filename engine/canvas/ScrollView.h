// Shows part of a larger rectangle, which follows the finger, keeps gliding after release and
// springs back from its ends.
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
    bool isBound = true;   // springs back; otherwise it scrolls without limits
    float glide = 0.135f;  // fraction of the speed left after a second
    Vector2 velocity;      // in units a second

    // (0, 0) shows the lower left end, (1, 1) the upper right; values beyond that mean it is pulled
    // past the end.
    Vector2 Position() const;
    void SetPosition(Vector2 position);
    Event<Vector2> scrolled;  // with the new position

    void OnDragBegin(const PointerEvent& pointer) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnDragEnd(const PointerEvent& pointer) override;
    void OnWheel(float lines) override;

protected:
    void OnEnable() override {}
    void OnDisable() override { draggingFinger = -1; }
    void OnLateFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    Vector2 Overshoot() const;  // how far the content must move to be back within its limits
    Vector2 AllowedMove(Vector2 move) const {
        return {isHorizontal ? move.x : 0, isVertical ? move.y : 0};
    }

    int draggingFinger = -1;           // others have no effect meanwhile
    Vector2 grabbedAt, grabbedOffset;  // of the pointer and the content when the drag began
    Vector2 lastOffset;
};
