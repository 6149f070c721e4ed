#include "engine/canvas/Slider.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Rect.h"

DESCRIBE(Slider, CanvasPart, lowest, highest, isWhole, isInteractable, bar, handle, value, changes,
         SetValue)

void Slider::OnCreate() {
    ShowValue();
}

void Slider::ShowValue() {
    float fraction = highest > lowest ? Clamp01((value - lowest) / (highest - lowest)) : 0;
    if (bar) bar->SetAnchors({{0, 0}, {fraction, 1}});
    if (handle) handle->SetAnchors(Vector2{fraction, 0.5f});
}

void Slider::SetValue(float newValue) {
    newValue = std::clamp(newValue, lowest, std::max(lowest, highest));
    if (isWhole) newValue = std::round(newValue);
    if (newValue == value) return;
    value = newValue;
    ShowValue();
    for (const Reaction& change : std::vector<Reaction>(changes)) change.Run(*object, value);
    if (IsAlive()) changed.Raise(value);
}

void Slider::Follow(const PointerEvent& pointer) {
    const Rect* rect = Rect::Of(*object);
    if (!rect || rect->Width() <= 0 || !isInteractable || !IsInteractable(*object)) return;
    float fraction = (rect->FromScreen(pointer.position).x - rect->Min().x) / rect->Width();
    SetValue(lowest + fraction * (highest - lowest));
}

void Slider::CheckContent(ContentReport& report) const {
    report.Check(highest > lowest, "highest must be above lowest");
    for (const Reaction& change : changes) change.Check(report);
}
