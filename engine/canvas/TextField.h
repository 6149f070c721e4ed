// A line of text that the player types.
#pragma once

#include "engine/Event.h"
#include "engine/canvas/CanvasPart.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Touches.h"

class Label;

class TextField : public CanvasPart, public PointerClickReceiver {
public:
    Ref<Label> label;       // shows the text
    Ref<SceneObject> hint;  // shown while the text is empty
    int limit = 0;          // maximum number of letters; 0 for no limit
    bool isInteractable = true;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& newText);  // notifies listeners if the text changes
    void Focus();
    void Leave();
    bool IsFocused() const { return isFocused; }

    std::vector<Reaction> finished;  // run with the text when editing ends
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
