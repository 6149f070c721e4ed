#include "engine/canvas/Recognizers.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Touches.h"

DESCRIBE(FingerRecognizer, Component)
DESCRIBE(TapRecognizer, Component)
DESCRIBE(DragRecognizer, Component)

static constexpr double LongestTap = 0.5;  // seconds

void FingerRecognizer::OnFrame() {
    const Touch* touch = Input::Pointer();
    if (!touch) return;
    if (touch->isNew) fingerDown.Raise();
    if (touch->isOver) fingerUp.Raise();
}

void TapRecognizer::OnFrame() {
    const Touch* touch = Input::Pointer();
    if (!touch) return;
    Vector2 place = touch->position * Screen::Size();
    if (touch->isNew) {
        isTap = true;
        pressedAt = place;
        pressedTime = UnscaledTime();
    }
    if (Distance(place, pressedAt) > Touches::DragDistance) isTap = false;
    if (!touch->isOver || !isTap) return;
    isTap = false;
    if (UnscaledTime() - pressedTime <= LongestTap) tapped.Raise(place);
}

void DragRecognizer::OnFrame() {
    const Touch* touch = Input::Pointer();
    if (!touch) return;
    Vector2 place = touch->position * Screen::Size();
    if (touch->isNew) {
        isPressed = true;
        isDragging = false;
        pressedAt = place;
    }
    if (!isPressed) return;
    DragGesture gesture{DragPhase::Updated, touch->moved * Screen::Size(), place};
    if (!isDragging && Distance(place, pressedAt) > Touches::DragDistance) {
        isDragging = true;
        gesture.phase = DragPhase::Started;
        dragged.Raise(gesture);
    } else if (isDragging && !touch->isOver) {
        dragged.Raise(gesture);
    }
    if (!touch->isOver) return;
    gesture.phase = DragPhase::Ended;
    if (std::exchange(isDragging, false)) dragged.Raise(gesture);
    isPressed = false;
}
