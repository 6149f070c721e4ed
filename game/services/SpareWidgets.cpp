// No scene of the game uses these: small components for screens and sprites.
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/Touches.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Sprite.h"
#include "game/services/Utility.h"

// Forwards a click to another object.
class ExecuteOnPointerClick : public Component {
public:
    void OnPointerClick();

private:
    Ref<SceneObject> OnPointerClickTarget;
};

// Sizes a grid's square cells to fill the width of the canvas.
class GridLayoutController : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> canvas;
    float _canvasWidth = -1;
};

// These two make room on tall screens.
class UI_PanelMove : public Component {
protected:
    void OnFirstFrame() override;

private:
    float Offset = 0;
    int moveY = 0;
    float scale = 0;
    bool Inverted = false;
};

class PanelMove : public Component {
protected:
    void OnCreate() override;

private:
    float TopOffset = 0;
};

// Keeps its height and size, whatever else changes them.
class ArrowNotificationForPlay : public Component {
protected:
    void OnFrame() override;
};

// A marker that gives its height a colour, and an image that blends between the markers.
class GradientColorTransitionObject : public Component {
public:
    Color color;
    Ref<GradientColorTransitionObject> previousObject;  // the next one below
};

class ColorTransitionSubject : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    std::vector<Ref<GradientColorTransitionObject>> gradientColorTransitionObjects;
};

// An image of another part of the world: touches reach the objects shown there.
class RenderTextureRaycast : public Component,
                             public PointerClickReceiver,
                             public PointerDownReceiver,
                             public PointerUpReceiver {
public:
    void OnPointerClick(const PointerEvent& pointer) override;
    void OnPointerDown(const PointerEvent& pointer) override;
    void OnPointerUp(const PointerEvent& pointer) override;

private:
    template <class Receiver>
    Receiver* Find(const PointerEvent& pointer) const;
    Ref<Camera> renderCamera;
};

// Keeps the same width in an orthographic camera's view on every screen.
class SetCameraSize : public Component {
protected:
    void OnFirstFrame() override;
};

class PositionInCenterOfScreen : public Component {
protected:
    void OnCreate() override;

private:
    Ref<class Camera> Camera;
};

// Fits each new sprite into the size of the first, keeping its proportions.
class SpriteAspectSetter : public Component {
public:
    void SetSize(float width, float height) { originalSize = {width, height}; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector2 originalSize;
    SpriteName prevSprite;
};

// Appears after a random delay, with a flash.
class LoadingAnim : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Appear()); }

private:
    Routine Appear();
};

DESCRIBE(ExecuteOnPointerClick, Component, OnPointerClickTarget, OnPointerClick)
DESCRIBE(GridLayoutController, Component, canvas)
DESCRIBE(UI_PanelMove, Component, Offset, moveY, scale, Inverted)
DESCRIBE(PanelMove, Component, TopOffset)
DESCRIBE(ArrowNotificationForPlay, Component)
DESCRIBE(GradientColorTransitionObject, Component, color, previousObject)
DESCRIBE(ColorTransitionSubject, Component)
DESCRIBE(RenderTextureRaycast, Component, renderCamera)
DESCRIBE(SetCameraSize, Component)
DESCRIBE(PositionInCenterOfScreen, Component, Camera)
DESCRIBE(SpriteAspectSetter, Component, SetSize)
DESCRIBE(LoadingAnim, Component)

void ExecuteOnPointerClick::OnPointerClick() {
    auto* receiver =
        OnPointerClickTarget ? OnPointerClickTarget->Get<PointerClickReceiver>() : nullptr;
    if (receiver)
        receiver->OnPointerClick({});
    else
        LogError("CustomError: Object doesn't contain OnPointerClick");
}

void GridLayoutController::OnFrame() {
    GridLayout* grid = object->Get<GridLayout>();
    if (!canvas || !grid || grid->columns < 1 || canvas->Width() == _canvasWidth) return;
    _canvasWidth = canvas->Width();
    float gaps =
        grid->margins.left + grid->margins.right + float(grid->columns - 1) * grid->spacing.x;
    float cell = (_canvasWidth - gaps) / float(grid->columns);
    grid->cellSize = {cell, cell};
    grid->Refresh();
}

static float HeightPerWidth() {
    return 1 / Screen::Aspect();
}

void UI_PanelMove::OnFirstFrame() {
    Rect* rect = Rect::Of(*object);
    if (!rect || HeightPerWidth() <= 1.8f) return;
    if (moveY != 0) return rect->SetOffset(rect->Offset() + Vector2{0, float(moveY)});
    if (scale != 0) return object->SetLocalScale(Vector3::One() * scale);
    float inward = (Offset != 0 ? Offset : 40) * (Inverted ? -1.0f : 1.0f);
    rect->SetLowerLeft({inward, rect->LowerLeft().y});
    rect->SetUpperRight({-inward, rect->UpperRight().y});
}

void PanelMove::OnCreate() {
    Rect* rect = Rect::Of(*object);
    if (rect && HeightPerWidth() >= 2)
        rect->SetUpperRight(rect->UpperRight() - Vector2{0, TopOffset});
}

void ArrowNotificationForPlay::OnFrame() {
    object->SetLocalScale(Vector3::One());
    Vector3 point = object->LocalPosition();
    if (point.y != 290) object->SetLocalPosition({point.x, 290, point.z});
}

void ColorTransitionSubject::OnFirstFrame() {
    for (auto* marker : Scenes::FindAll<GradientColorTransitionObject>())
        gradientColorTransitionObjects.push_back(marker);
}

// Blends the colours of the markers above and below it.
void ColorTransitionSubject::OnFrame() {
    Image* image = object->Get<Image>();
    float height = object->Position().y;
    GradientColorTransitionObject* above = nullptr;
    for (auto& marker : gradientColorTransitionObjects) {
        if (!marker || marker->object->Position().y <= height) continue;
        if (!above || marker->object->Position().y < above->object->Position().y)
            above = marker.Get();
    }
    if (!image || !above) return;
    if (!above->previousObject) {
        image->color = above->color;
        return;
    }
    float below = above->previousObject->object->Position().y;
    float fraction = (height - below) / (above->object->Position().y - below);
    image->color = Lerp(above->previousObject->color, above->color, fraction);
}

template <class Receiver>
Receiver* RenderTextureRaycast::Find(const PointerEvent& pointer) const {
    Rect* rect = Rect::Of(*object);
    if (!rect || !renderCamera) return nullptr;
    Vector2 point = (rect->FromScreen(pointer.position) - rect->Min()) / rect->Size().x;
    Vector2 fraction{point.x, point.y * rect->Size().x / rect->Size().y};
    Vector3 from = renderCamera->FromViewport({fraction.x, fraction.y, renderCamera->nearClip});
    Vector3 towards =
        renderCamera->FromViewport({fraction.x, fraction.y, renderCamera->farClip}) - from;
    auto hit = Physics::Raycast(from, towards.Normalized());
    auto* receiver =
        hit ? Utility::GetComponentInHierarchy<Receiver>(hit->collider->object, 1000) : nullptr;
    return dynamic_cast<RenderTextureRaycast*>(receiver) ? nullptr : receiver;
}

void RenderTextureRaycast::OnPointerClick(const PointerEvent& pointer) {
    if (auto* receiver = Find<PointerClickReceiver>(pointer)) receiver->OnPointerClick(pointer);
}

void RenderTextureRaycast::OnPointerDown(const PointerEvent& pointer) {
    if (auto* receiver = Find<PointerDownReceiver>(pointer)) receiver->OnPointerDown(pointer);
}

void RenderTextureRaycast::OnPointerUp(const PointerEvent& pointer) {
    if (auto* receiver = Find<PointerUpReceiver>(pointer)) receiver->OnPointerUp(pointer);
}

void SetCameraSize::OnFirstFrame() {
    object->Get<Camera>()->orthographicSize *= HeightPerWidth() * 9 / 16;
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

Routine LoadingAnim::Appear() {
    CanvasGroup* group = object->Get<CanvasGroup>();
    if (group) group->opacity = 0;
    co_await Seconds(Chance().Range(0.5f, 1.5f));
    if (group) group->opacity = 1;
    if (Animator* animator = object->Get<Animator>()) animator->SetTrigger("FlashAnim");
}
