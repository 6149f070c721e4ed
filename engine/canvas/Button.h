// Does something when it is tapped; shrinks and darkens while a finger is on it.
#pragma once

#include <vector>

#include "engine/Event.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Touches.h"

// Whether all groups around an object let it react.
bool IsInteractable(const SceneObject& object);

class Button : public CanvasPart,
               public PointerDownReceiver,
               public PointerUpReceiver,
               public PointerClickReceiver {
public:
    bool isInteractable = true;  // its own switch; its groups have theirs
    float pressedScale = 0.94f;
    float pressedLight = 0.85f;
    std::string sound;    // of a tap
    Key key = Key::None;  // does the same as a tap, unless something lies over the button

    std::vector<Reaction> reactions;
    Event<> clicked;  // after the reactions

    void Click();  // as if tapped

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnPointerClick(const PointerEvent&) override { Click(); }

protected:
    void OnFrame() override;
    void OnDisable() override { isPressed = false; }
    void CheckContent(ContentReport& report) const override;

private:
    bool IsOnTop() const;
    void Apply(CanvasState& state, const Rect& rect) const override;

    bool isPressed = false;
    double changedAt = -1;  // when that last changed, for the way in between
};
