// The on-screen joystick. It covers the area where it can be grabbed; its base moves to the finger
// and returns home on release. WASD and the arrow keys work too. If it is disabled, even by a scene
// change, a finger that is still down when it returns keeps steering.
#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Touches.h"

class Joystick : public CanvasPart, public PointerDownReceiver, public PointerUpReceiver {
public:
    Ref<Rect> base;    // a child
    Ref<Rect> thumb;   // a child of the base, centred while idle
    float reach = 50;  // how far the thumb travels, in the base's own units
    bool isFloating = true;

    // The thumb's current position, -1 to 1, without smoothing.
    float Horizontal() const { return axes.x; }
    float Vertical() const { return axes.y; }
    void Center();  // also lets go of the finger

    void OnPointerDown(const PointerEvent& pointer) override;
    void OnPointerUp(const PointerEvent& pointer) override;

private:
    int Order() const override { return -100; }  // runs before whatever it steers
    bool TakesTouches() const override { return true; }
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
    void PushThumb(Vector2 direction);

    Vector2 axes, home, grabbedAt;
    int finger = -1;

    static inline int resting = -1;  // the finger that held it when it was disabled
    static inline Vector2 restingOffset;
};
