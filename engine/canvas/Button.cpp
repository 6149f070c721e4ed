#include "engine/canvas/Button.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"

DESCRIBE(Button, CanvasPart, isInteractable, ignoresHastyTaps, pressedScale, pressedLight, sound,
         key, reactions, Click)

bool IsInteractable(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (auto* group = at->Get<CanvasGroup>(); group && !group->isInteractable) return false;
    return true;
}

void Button::Click() {
    if (!isInteractable || !IsInteractable(*object)) return;
    if (!sound.empty()) Sound::Play(sound);
    for (const Reaction& reaction : std::vector<Reaction>(reactions)) reaction.Run(*object);
    if (IsAlive()) clicked.Raise();
}

bool Button::IsOnTop() const {
    const Rect* rect = Rect::Of(*object);
    if (!rect) return false;
    std::vector<SceneObject*> elements = Touches::ElementsAt(rect->ToScreen(rect->Center()));
    const SceneObject* top = elements.empty() ? nullptr : elements.front();
    while (top && top != object) top = top->Parent();
    return top != nullptr;
}

// A key press triggers only one button, even if that makes another one with the same key appear.
void Button::OnFrame() {
    if (key == Key::None || !Input::WentDown(key) || Input::IsTyping()) return;
    if (isInteractable && IsInteractable(*object) && IsOnTop() && Input::Take(key)) Click();
}

void Button::OnPointerDown(const PointerEvent&) {
    if (!isInteractable || !IsInteractable(*object)) return;
    isPressed = true;
    changedAt = UnscaledTime();
}

void Button::OnPointerUp(const PointerEvent&) {
    if (!isPressed) return;
    isPressed = false;
    changedAt = UnscaledTime();
}

void Button::Apply(CanvasState& state, const Rect& rect) const {
    if (!isInteractable) state.light *= 0.6f;
    constexpr double duration = 0.08;  // seconds
    float progress = Clamp01(float((UnscaledTime() - changedAt) / duration));
    float pressed = isPressed ? progress : 1 - progress;
    if (changedAt < 0 || pressed == 0) return;
    state.Grow(Lerp(1, pressedScale, pressed), rect.Center());
    state.light *= Lerp(1, pressedLight, pressed);
}

void Button::CheckContent(ContentReport& report) const {
    for (const Reaction& reaction : reactions) reaction.Check(report);
}
