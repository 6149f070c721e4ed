#include "game/menu/ScreenLockInfoBox.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/Sound.h"
#include "game/menu/NavigationControl.h"
#include "game/services/ExtensionMethods.h"

DESCRIBE(ScreenLockInfoBox, Component, _TextMesh, _ArrowRectTransform, _AnimSpeed, OnPointerClick)

void ScreenLockInfoBox::OnFirstFrame() {
    _RectTransform = Rect::Of(*object);
    widest = _RectTransform->Width();
    SetScale(0);
    if (NavigationControl::Instance)
        NavigationControl::Instance->OnActiveScreenChange.Add(this, &ScreenLockInfoBox::Close);
}

// Any press closes it; a tap on something locked then opens it again.
void ScreenLockInfoBox::OnFrame() {
    if (Input::IsTapped()) Close();
}

void ScreenLockInfoBox::SetScale(float scale) {
    _RectTransform->object->SetLocalScale({scale, scale, 1});
}

void ScreenLockInfoBox::Animate(Routine routine) {
    StopRoutine(animation);
    animation = StartRoutine(std::move(routine));
}

void ScreenLockInfoBox::SetTextAndPosition(const std::string& text, const Rect& target,
                                           float heightOffset) {
    SetTextAndPosition(text, target.ToScreen(target.Center()), heightOffset);
}

void ScreenLockInfoBox::SetTextAndPosition(const std::string& text, Vector2 position,
                                           float heightOffset) {
    FitText(StringExtension::Replace(text, "\\n", "\n"));
    _opened = false;  // so that a press in this same frame doesn't close it
    Animate(Open(_RectTransform->Parent()->FromScreen(position), heightOffset));
}

void ScreenLockInfoBox::FitText(const std::string& text) {
    _TextMesh->SetText(text);
    _RectTransform->SetWidth(widest);
    Vector2 margins = _RectTransform->Size() - Rect::Of(*_TextMesh->object)->Size();
    _RectTransform->SetSize(_TextMesh->TextSize() + margins + Vector2{2, 0});
}

Routine ScreenLockInfoBox::Open(Vector2 from, float heightOffset) {
    co_await NextFrame();
    _opened = true;
    Sound::Play("Navigation_Text_Buble");
    Vector2 halfSpace = (_RectTransform->Parent()->Size() - _RectTransform->Size()) / 2;
    float highest = halfSpace.y - _RectTransform->Height() / 2;  // its pivot is at the bottom
    Vector2 position{std::clamp(from.x, -halfSpace.x, halfSpace.x),
                     std::min(from.y + heightOffset, highest)};
    _ArrowRectTransform->SetOffset({from.x - position.x, _ArrowRectTransform->Offset().y});
    for (float progress = 0; progress <= 1; progress += _AnimSpeed * FrameTime()) {
        SetScale(progress);
        _RectTransform->SetOffset(Lerp(from, position, progress));
        co_await NextFrame();
    }
    SetScale(1);
    _RectTransform->SetOffset(position);
}

void ScreenLockInfoBox::Close() {
    if (std::exchange(_opened, false)) Animate(Shrink());
}

Routine ScreenLockInfoBox::Shrink() {
    for (float progress = 0; progress <= 1; progress += _AnimSpeed * FrameTime()) {
        SetScale(1 - progress);
        co_await NextFrame();
    }
    SetScale(0);
}
