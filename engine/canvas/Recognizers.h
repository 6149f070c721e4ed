// Movements of fingers anywhere on the screen, whatever lies there. Switching a recogniser off
// silences it.
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Math.h"

enum class DragPhase { Started = 1, Updated = 2, Ended = 3 };

struct DragGesture {
    DragPhase phase;
    Vector2 move;      // since the last frame, in points of the screen
    Vector2 position;  // on the screen
};

class FingerRecognizer : public Component {
public:
    Event<> fingerDown, fingerUp;  // of the first finger

protected:
    int Order() const override { return -90; }  // before those who listen have their frame
    void OnFrame() override;
};

class TapRecognizer : public Component {
public:
    Event<Vector2> tapped;  // where: a short touch that hardly moved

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
    Event<const DragGesture&> dragged;  // each frame from the first real movement to the release

private:
    int Order() const override { return -90; }
    void OnFrame() override;
    void OnDisable() override { isPressed = isDragging = false; }

    bool isPressed = false, isDragging = false;
    Vector2 pressedAt;
};
