// Small animations of UI elements. They change only how an element is drawn: its position, size and
// scale remain under the control of layouts and game code.
#pragma once

#include <functional>

#include "engine/canvas/CanvasPart.h"

class CanvasMotion : public CanvasPart {
public:
    static void Shake(SceneObject& object);  // sideways, for a refused tap or to draw attention
    static void Grow(SceneObject& object);   // from nothing, for something new
    // Grows briefly and shrinks back, for something that has changed.
    static void Pop(SceneObject& object, float growth = 0.2f);
    static void Rise(SceneObject& object, float delay = 0);  // moves up while fading in
    // Flies in from the other object's current position.
    static void FlyFrom(SceneObject& object, const SceneObject& other);
    static void RiseInTurn(SceneObject& parent);  // all children in turn, for a page that opens
    // Flips a card about its vertical axis. `showOtherSide` runs when it is seen edge-on.
    static void TurnOver(SceneObject& object, std::function<void()> showOtherSide);

    float pulse = 0;       // keeps growing by this fraction and shrinking back, to draw attention
    float seconds = 1.6f;  // per pulse

private:
    void Apply(CanvasState& state, const Rect& rect) const override;
    void CheckContent(ContentReport& report) const override;
    Routine ShowOtherSideHalfway(std::function<void()> showOtherSide);

    // When each animation started; below 0 for never.
    double shakenAt = -1, grownAt = -1, poppedAt = -1, risenAt = -1, flownAt = -1, turnedAt = -1;
    RoutineHandle turningOver;
    float popGrowth = 0;
    Vector2 flownFrom;  // relative to the object
};
