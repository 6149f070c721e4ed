#include "game/menu/ScrollController.h"

#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/ScrollView.h"

DESCRIBE(ScrollController, Component)

void ScrollController::OnCreate() {
    scrollRect = object->Get<ScrollView>();
}

void ScrollController::Release() {
    scrollRect->isVertical = true;
    isDecided = true;
}

void ScrollController::OnFrame() {
    const Touch* finger = Input::Pointer();
    if (!finger || finger->isOver) return Release();
    Vector2 fingerPosition = finger->position * Screen::Size();
    if (finger->isNew) {
        pressedAt = fingerPosition;
        isDecided = false;
    }
    if (isDecided) return;
    Vector2 movement = fingerPosition - pressedAt;
    scrollRect->velocity = {};
    isDecided = movement.Length() >= 1;
    if (isDecided) scrollRect->isVertical = std::abs(movement.y) > std::abs(movement.x);
}
