// Small movements of a part of the interface. They change only how it is shown: its place, size and
// scale stay with layouts and game code.
#pragma once

#include <functional>

#include "engine/canvas/CanvasPart.h"

class CanvasMotion : public CanvasPart {
public:
    static void Shake(SceneObject& object);  // sideways: refused, or something was counted in
    static void Grow(SceneObject& object);   // out of nothing: here is something new
    // Larger and back: it has changed for good.
    static void Jump(SceneObject& object, float height = 0.2f);
    static void Rise(SceneObject& object, float delay = 0);  // from below, fading in
    // From where the other part stands now.
    static void FlyFrom(SceneObject& object, const SceneObject& other);
    static void RiseInTurn(SceneObject& parent);  // all its children: a page opens
    // A card, about its upright axis. `showOtherSide` runs when only its edge is seen.
    static void TurnOver(SceneObject& object, std::function<void()> showOtherSide);

    float pulse = 0;       // always grows by this part and shrinks again: waits to be taken
    float seconds = 1.6f;  // each time

private:
    void Apply(CanvasState& state, const Rect& rect) const override;
    void CheckContent(ContentReport& report) const override;
    Routine AtEdge(std::function<void()> showOtherSide);

    // When each began; below 0 for never.
    double shakenAt = -1, grownAt = -1, jumpedAt = -1, risenAt = -1, flownAt = -1, turnedAt = -1;
    RoutineHandle turningOver;
    float jumpHeight = 0;
    Vector2 flownFrom;  // seen from the object
};
