#include "engine/canvas/TextField.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"

DESCRIBE(TextField, CanvasPart, label, hint, limit, isInteractable, text, finished, SetText, Focus,
         Leave)

void TextField::OnCreate() {
    if (label) label->SetText(text);
    if (hint) hint->SetActive(text.empty());
}

void TextField::SetText(const std::string& newText) {
    std::u32string letters = FromUtf8(newText);
    std::erase_if(letters, [](char32_t letter) { return letter < U' '; });
    if (limit > 0 && letters.size() > size_t(limit)) letters.resize(limit);
    std::string allowed;
    for (char32_t letter : letters) AppendUtf8(allowed, letter);
    if (allowed == text) return;
    text = allowed;
    if (label) label->SetText(text);
    if (hint) hint->SetActive(text.empty());
    changed.Raise(text);
}

void TextField::OnPointerClick(const PointerEvent&) {
    if (isInteractable && IsInteractable(*object)) Focus();
}

void TextField::Focus() {
    if (isFocused) return;
    isFocused = true;
    focusedAt = UnscaledTime();
    Input::SetTyping(true);
}

void TextField::Leave() {
    if (!isFocused) return;
    isFocused = false;
    Input::SetTyping(false);
    for (const Reaction& reaction : std::vector<Reaction>(finished)) reaction.Run(*object, text);
    if (IsAlive()) submitted.Raise(text);
}

void TextField::OnFrame() {
    if (!isFocused) return;
    if (!IsInteractable(*object)) return Leave();  // its popup has closed
    if (!Input::Typed().empty()) SetText(text + Input::Typed());
    if (Input::WentDown(Key::Backspace) && !text.empty()) {
        std::u32string letters = FromUtf8(text);
        letters.pop_back();
        std::string shorter;
        for (char32_t letter : letters) AppendUtf8(shorter, letter);
        SetText(shorter);
    }
    const Touch* finger = Input::Pointer();
    bool isTapElsewhere =
        finger && finger->isNew && !Rect::Of(*object)->Contains(finger->position * Screen::Size());
    // Consumes the key, so that nothing else reacts to it.
    if (Input::Take(Key::Enter) || Input::Take(Key::Escape) || isTapElsewhere) Leave();
}

void TextField::Paint(Brush& brush, const CanvasState& state, const Rect& rect) const {
    if (!isFocused || !label || int((UnscaledTime() - focusedAt) * 2) % 2) return;
    float size = label->FontSize();
    Vector2 pen = label->End();  // relative to the label's object, which is a child
    const Vector3& place = label->object->LocalPosition();
    if (label->object->Parent() != object) pen = rect.Center();
    pen += {place.x, place.y};
    brush.Area(pen + Vector2{2, -0.2f * size}, pen + Vector2{6, 0.95f * size}, state, label->color);
}

void TextField::CheckContent(ContentReport& report) const {
    report.Check(bool(label), "label is missing");
    for (const Reaction& reaction : finished) reaction.Check(report);
}
