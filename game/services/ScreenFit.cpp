#include "game/services/ScreenFit.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Rect.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Sprite.h"

DESCRIBE(SetMenuCameraFOV, Component)
DESCRIBE(KeepsWidthInView, Component)
DESCRIBE(SetCameraSize, Component)
DESCRIBE(TakesTallScreen, Component, part)
DESCRIBE(PositionInCenterOfScreen, Component, Camera)
DESCRIBE(SpriteAspectSetter, Component, SetSize)

// How much taller the screen is than the one for which scenes are made.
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
void SetCameraSize::OnFirstFrame() {
    object->Get<Camera>()->orthographicSize *= Tallness();
}

void TakesTallScreen::OnCreate() {
    float more = part * std::max(Screen::Height() - Screen::Width * 16 / 9, 0.0f);
    if (auto* grid = object->Get<GridLayout>())
        grid->cellSize.y += more;
    else
        Rect::Of(*object)->SetHeight(Rect::Of(*object)->Height() + more);
}

void PositionInCenterOfScreen::OnCreate() {
    if (Camera) object->SetPosition(Camera->FromViewport({0.5f, 0.5f, Camera->nearClip}));
}

void SpriteAspectSetter::OnFirstFrame() {
    Sprite* sprite = object->Get<Sprite>();
    originalSize = sprite->DrawnSize();
    prevSprite = sprite->sprite;
    object->SetLocalScale(Vector3::One());
}

void SpriteAspectSetter::OnFrame() {
    Sprite* sprite = object->Get<Sprite>();
    if (sprite->sprite == prevSprite) return;
    prevSprite = sprite->sprite;
    Vector2 drawn = prevSprite.Size();
    if (drawn.x <= 0 || drawn.y <= 0) return;
    sprite->size = drawn.x > drawn.y ? Vector2{originalSize.x, drawn.y / drawn.x * originalSize.x}
                                     : Vector2{drawn.x / drawn.y * originalSize.y, originalSize.y};
    object->SetLocalScale(Vector3::One());
}
