#include "engine/canvas/Joystick.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/StartOver.h"

DESCRIBE(Joystick, CanvasPart, base, thumb, reach, isFloating, Center)
STARTS_OVER(Joystick, resting)

void Joystick::CheckContent(ContentReport& report) const {
    report.Check(base && thumb, "needs a base and a thumb");
    report.Check(reach > 0, "reach must be above 0");
}

void Joystick::OnFirstFrame() {
    home = base->Offset();
}

void Joystick::PushThumb(Vector2 direction) {
    if (direction.SquaredLength() > 1) direction = direction.Normalized();
    axes = direction;
    if (thumb) thumb->SetOffset(direction * reach);
}

void Joystick::Center() {
    if (finger >= 0 && base) base->SetOffset(home);
    finger = resting = -1;
    PushThumb({});
}

void Joystick::OnDisable() {
    if (finger < 0 || !base) return PushThumb({});
    int held = finger;
    restingOffset = base->Offset();
    Center();
    resting = held;
}

void Joystick::OnPointerDown(const PointerEvent& pointer) {
    if (finger >= 0) return;
    finger = pointer.finger;
    if (!isFloating) return;
    Vector2 place = Rect::Of(*object)->FromScreen(pointer.position);
    const Vector3& now = base->object->LocalPosition();
    base->SetOffset(base->Offset() + place - Vector2{now.x, now.y});
}

void Joystick::OnPointerUp(const PointerEvent& pointer) {
    if (pointer.finger == finger) Center();
}

void Joystick::OnFrame() {
    if (resting >= 0 && finger < 0) {
        finger = resting;
        base->SetOffset(restingOffset);
    }
    resting = -1;
    for (const Touch& touch : Input::Touches())
        if (touch.finger == finger)
            return PushThumb(base->FromScreen(touch.position * Screen::Size()) / reach);
    if (finger >= 0) return Center();
    PushThumb(Input::Steering());
}
