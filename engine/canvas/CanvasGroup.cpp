#include "engine/canvas/CanvasGroup.h"

#include "engine/Describe.h"

void ReadField(Opacity& field, const Json& json, ContentReader& reader) {
    float value = field;
    ReadField(value, json, reader);
    field = value;
}
Json WriteField(const Opacity& field) {
    return float(field);
}

DESCRIBE(CanvasGroup, CanvasPart, opacity, isInteractable, blocksTouches, Show, Hide, SetShown)

void CanvasGroup::SetShown(bool isShown) {
    opacity = isShown;
    isInteractable = blocksTouches = isShown;
}

void CanvasGroup::Apply(CanvasState& state, const Rect&) const {
    state.opacity *= opacity;
    state.isInteractable &= isInteractable;
    state.blocksTouches &= blocksTouches;
}
