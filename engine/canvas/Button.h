// Runs its reactions when tapped; shrinks and darkens while pressed.
#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Touches.h"

// Returns whether all canvas groups around an object allow interaction.
bool IsInteractable(const SceneObject& object);

class Button : public CanvasPart,
               public PointerDownReceiver,
               public PointerUpReceiver,
               public PointerClickReceiver {
public:
    bool isInteractable = true;     // the groups around it must allow it as well
    bool ignoresHastyTaps = false;  // those meant for what was in its place a moment ago
    float pressedScale = 0.94f;
    float pressedLight = 0.85f;
    std::string sound;    // played on each tap
    Key key = Key::None;  // acts like a tap, unless something covers the button

    std::vector<Reaction> reactions;
    Event<> clicked;  // raised after the reactions

    void Click();  // as if tapped

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override { Click(); }
    bool IgnoresHastyTaps() const override { return ignoresHastyTaps; }

protected:
    void OnFrame() override;
    void OnDisable() override { isPressed = false; }
    void CheckContent(ContentReport& report) const override;

private:
    bool IsOnTop() const;
    void Apply(CanvasState& state, const Rect& rect) const override;

    bool isPressed = false;
    double changedAt = -1;  // when isPressed last changed, to animate the transition
};
