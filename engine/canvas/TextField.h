// A line of text that the player writes.
#pragma once

#include "engine/Event.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Touches.h"

class Label;

class TextField : public CanvasPart, public PointerClickReceiver {
public:
    Ref<Label> label;       // shows the text
    Ref<SceneObject> hint;  // shown while there is none
    int limit = 0;          // letters; 0 for as many as one likes
    bool isInteractable = true;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& newText);  // tells everybody when it changes
    void Focus();
    void Leave();
    bool IsFocused() const { return isFocused; }

    std::vector<Reaction> finished;  // with the text, on Enter or a tap elsewhere
    Event<const std::string&> changed, submitted;

    void OnPointerClick(const PointerEvent&) override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Leave(); }
    void Paint(Brush& brush, const CanvasState& state, const Rect& rect) const override;
    void CheckContent(ContentReport& report) const override;

    std::string text;
    bool isFocused = false;
    double focusedAt = 0;
};
