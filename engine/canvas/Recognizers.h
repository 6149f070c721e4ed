// Recognise gestures anywhere on the screen, whatever is under the finger. A disabled recogniser
// stays silent.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

enum class DragPhase { Started = 1, Updated = 2, Ended = 3 };

struct DragGesture {
    DragPhase phase;
    Vector2 move;      // since the last frame, in screen points
    Vector2 position;  // on the screen
};

class FingerRecognizer : public Component {
public:
    Event<> fingerDown, fingerUp;  // for the first finger only

protected:
    int Order() const override { return -90; }  // runs before its listeners
    void OnFrame() override;
};

class TapRecognizer : public Component {
public:
    Event<Vector2> tapped;  // with the position of a short touch that hardly moved

private:
    int Order() const override { return -90; }
    void OnFrame() override;
    void OnDisable() override { isTap = false; }

    bool isTap = false;
    Vector2 pressedAt;
    double pressedTime = 0;
};

class DragRecognizer : public Component {
public:
    Event<const DragGesture&> dragged;  // every frame from the first real movement to the release

private:
    int Order() const override { return -90; }
    void OnFrame() override;
    void OnDisable() override { isPressed = isDragging = false; }

    bool isPressed = false, isDragging = false;
    Vector2 pressedAt;
};
