// A bar whose value the player sets by dragging.
#pragma once

#include "engine/Event.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Touches.h"

class Slider : public CanvasPart, public PointerDownReceiver, public DragReceiver {
public:
    float lowest = 0, highest = 1;
    bool isWhole = false;  // whole numbers only
    bool isInteractable = true;
    Ref<Rect> bar;     // a child that reaches from the left end to the value
    Ref<Rect> handle;  // a child positioned at the value

    float Value() const { return value; }
    void SetValue(float newValue);  // notifies listeners if the value changes

    std::vector<Reaction> changes;  // run with the new value
    Event<float> changed;

    void OnPointerDown(const PointerEvent& pointer) override { Follow(pointer); }
    void OnDragBegin(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& pointer) override { Follow(pointer); }
    void OnDragEnd(const PointerEvent&) override {}

private:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;
    void Follow(const PointerEvent& pointer);
    void ShowValue();

    float value = 0;
};
