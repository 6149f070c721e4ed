#include "game/menu/NavigationButton.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"

DESCRIBE(NavigationButton, Component, ButtonText, ButtonImageRectTransform, ButtonImage,
         ActiveSprite, InactiveSprite, Ground, Lock, News, _targetPosition, _targetScale,
         _iconStartScale, ActivatePlayButton, DeactivatePlayButton)

static constexpr float IconSpeed = 15;  // times the remaining distance, per second
static const Color LockedColor = Color::FromHex(0x8FA0C8);

void NavigationButton::OnCreate() {
    ButtonRectTransform = Rect::Of(*object);
    _rootPosition = ButtonImageRectTransform->Offset();
}

void NavigationButton::ActivatePlayButton() {
    _buttonClicked = true;
    ButtonText->object->SetActive(true);
    Ground->SetActive(true);
    UpdateBadge();
}
void NavigationButton::DeactivatePlayButton() {
    _buttonClicked = false;
    ButtonText->object->SetActive(false);
    Ground->SetActive(false);
    UpdateBadge();
}

void NavigationButton::ActivateButton() {
    ActivatePlayButton();
    if (ActiveSprite) ButtonImage->sprite = ActiveSprite;
}
void NavigationButton::DeactivateButton() {
    DeactivatePlayButton();
    if (InactiveSprite) ButtonImage->sprite = InactiveSprite;
}

void NavigationButton::SetLocked(bool isLocked) {
    Lock->SetActive(isLocked);
    UpdateBadge();
    ButtonImage->color = isLocked ? LockedColor : Color();
}

// While a page is open, the page itself shows what is new.
void NavigationButton::UpdateBadge() {
    News->SetActive(!_buttonClicked && !Lock->IsActiveSelf());
}

void NavigationButton::OnFrame() {
    float fraction = IconSpeed * FrameTime();
    Rect& icon = *ButtonImageRectTransform;
    icon.SetOffset(Lerp(icon.Offset(), _buttonClicked ? _targetPosition : _rootPosition, fraction));
    Vector3 scale = icon.object->LocalScale();
    Vector2 flat =
        Lerp({scale.x, scale.y}, _buttonClicked ? _targetScale : _iconStartScale, fraction);
    icon.object->SetLocalScale({flat.x, flat.y, scale.z});
}
