#include "engine/canvas/Toggle.h"

#include "engine/Content.h"
#include "engine/Describe.h"

DESCRIBE(Toggle, Button, isOn, mark, gap, changes, SetOn)

void Toggle::OnCreate() {
    ShowMark();
}

void Toggle::ShowMark() {
    if (mark) mark->SetActive(isOn);
    if (gap) gap->SetActive(!isOn);
}

void Toggle::SetOn(bool on) {
    if (isOn == on) return;
    isOn = on;
    ShowMark();
    for (const Reaction& change : std::vector<Reaction>(changes)) change.Run(*object, on);
    if (IsAlive()) changed.Raise(on);
}

void Toggle::OnPointerClick(const PointerEvent& pointer) {
    if (!isInteractable || !IsInteractable(*object)) return;
    SetOn(!isOn);
    if (IsAlive()) Button::OnPointerClick(pointer);
}

void Toggle::CheckContent(ContentReport& report) const {
    Button::CheckContent(report);
    for (const Reaction& change : changes) change.Check(report);
}
