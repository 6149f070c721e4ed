#include "game/services/ScreenFit.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Sprite.h"

DESCRIBE(SetMenuCameraFOV, Component)
DESCRIBE(KeepsWidthInView, Component)
DESCRIBE(TakesTallScreen, Component, part)

// The screen's height relative to the 9:16 format that scenes are made for.
static float Tallness() {
    return 9 / (16 * Screen::Aspect());
}

void SetMenuCameraFOV::OnFirstFrame() {
    object->Get<Camera>()->fieldOfView = 22 * std::max(Tallness(), 1.0f);
}
void KeepsWidthInView::OnFirstFrame() {
    float& angle = object->Get<Camera>()->fieldOfView;
    float height = std::tan(angle / 2 * DegreesToRadians) * std::max(Tallness(), 1.0f);
    angle = 2 * std::atan(height) / DegreesToRadians;
}
void TakesTallScreen::OnCreate() {
    float extraHeight = part * std::max(Screen::Height() - Screen::Width * 16 / 9, 0.0f);
    if (auto* grid = object->Get<GridLayout>())
        grid->cellSize.y += extraHeight;
    else
        Rect::Of(*object)->SetHeight(Rect::Of(*object)->Height() + extraHeight);
}
