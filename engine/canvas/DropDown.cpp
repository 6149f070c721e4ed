#include "engine/canvas/DropDown.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"

// An entry of the open list.
class DropDownLine : public Component, public PointerClickReceiver {
public:
    Ref<DropDown> owner;
    int number = 0;
    void OnPointerClick(const PointerEvent&) override {
        if (!owner) return;
        owner->SetValue(number);
        owner->Close();
    }
};

DESCRIBE(DropDown, Button, options, caption, list, item, value, changes, SetValue, Open, Close)
DESCRIBE(DropDownLine, Component)

void DropDown::ShowOptions() {
    if (caption && value < int(options.size())) caption->SetText(options[value]);
    for (int i = 0; i < int(std::min(lines.size(), options.size())); ++i)
        if (lines[i]) lines[i]->SetText(options[i]);
}

void DropDown::SetValue(int newValue) {
    newValue = std::clamp(newValue, 0, std::max(int(options.size()) - 1, 0));
    if (newValue == value) return;
    value = newValue;
    ShowOptions();
    for (const Reaction& change : std::vector<Reaction>(changes)) change.Run(*object, value);
    if (IsAlive()) changed.Raise(value);
}

void DropDown::Open() {
    if (!list || !lines.empty()) return;
    list->SetActive(true);
    for (int i = 0; i < int(options.size()); ++i) {
        Label* label = Create(item, list.Get());
        if (!label) return;
        label->SetText(options[i]);
        auto* line = label->object->Add<DropDownLine>();
        line->owner = this;
        line->number = i;
        lines.push_back(label);
    }
    // Moves the list to the canvas, above anything painted after the drop-down, and keeps its size.
    Canvas* canvas = object->GetInParents<Canvas>();
    Rect* rect = Rect::Of(*list);
    if (!canvas || !rect) return;
    home = {rect->GetAnchors(), rect->Size(), rect->Offset()};
    Vector3 place = list->Position();
    list->SetParent(canvas->object);
    rect->SetAnchors({});
    rect->SetSize(home.size);
    list->SetPosition(place);
}

void DropDown::Close() {
    if (lines.empty()) return;
    for (const Ref<Label>& line : lines)
        if (line) line->object->Destroy();
    lines.clear();
    if (!list) return;
    list->SetActive(false);
    Rect* rect = Rect::Of(*list);
    if (!rect || list->Parent() == object) return;
    list->SetParent(object, false);
    rect->SetAnchors(home.anchors);
    rect->SetSize(home.size);
    rect->SetOffset(home.offset);
}

void DropDown::OnDisable() {
    Button::OnDisable();
    Close();
}

void DropDown::OnFrame() {
    if (lines.empty()) return;
    if (!IsInteractable(*object)) return Close();  // its popup has closed
    const Touch* finger = Input::Pointer();
    if (!finger || !finger->isNew || !list) return;
    Vector2 place = finger->position * Screen::Size();
    const Rect *listRect = Rect::Of(*list), *own = Rect::Of(*object);
    if (!(listRect && listRect->Contains(place)) && !(own && own->Contains(place))) Close();
}

void DropDown::OnPointerClick(const PointerEvent& pointer) {
    if (!isInteractable || !IsInteractable(*object)) return;
    lines.empty() ? Open() : Close();
    Button::OnPointerClick(pointer);
}

void DropDown::CheckContent(ContentReport& report) const {
    Button::CheckContent(report);
    report.Check(list && item, "needs a list and the template of its items");
    for (const Reaction& change : changes) change.Check(report);
}
