// The stick under the player's thumb. It covers the area where it may be grabbed; its base comes to
// the finger and goes home when the finger leaves. WASD and the arrows move it too. When it is put
// away, also with its scene, a finger that still rests there when it comes back steers on.
#pragma once

#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Touches.h"

class Joystick : public CanvasPart, public PointerDownReceiver, public PointerUpReceiver {
public:
    Ref<Rect> base;    // a child
    Ref<Rect> thumb;   // a child of the base, in its middle while nobody steers
    float reach = 50;  // how far the thumb travels, in the base's own units
    bool isFloating = true;

    // As the thumb stands now, -1 to 1, without smoothing.
    float Horizontal() const { return axes.x; }
    float Vertical() const { return axes.y; }
    void Center();  // lets go of the finger too

    void OnPointerDown(const PointerEvent& pointer) override;
    void OnPointerUp(const PointerEvent& pointer) override;

private:
    int Order() const override { return -100; }  // before whoever it steers
    bool TakesTouches() const override { return true; }
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
    void PushThumb(Vector2 direction);

    Vector2 axes, home, grabbedAt;
    int finger = -1;

    static inline int resting = -1;  // the finger that had it when it was put away
    static inline Vector2 restedAt;
};
