#include "game/services/Widgets.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Rect.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Camera.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/services/Utility.h"

DESCRIBE(ToggleButton, Component, ID, activeOnStart)
DESCRIBE(ButtonScale, Component, IconTransform)
DESCRIBE(ExecuteOnPointerClick, Component, OnPointerClickTarget, OnPointerClick)
DESCRIBE(FontAutoSizeControl, Component, _texts, Initialize)
DESCRIBE(GridLayoutController, Component, canvas)
DESCRIBE(UI_PanelMove, Component, Offset, moveY, scale, Inverted)
DESCRIBE(PanelMove, Component, TopOffset)
DESCRIBE(GlimmerUIMove, Component, GlimmerEffect, MoveSpeed, DelayMoveTime, RepeatMoveTime)
DESCRIBE(LoadingAnim, Component)
DESCRIBE(LoadingImageRotation, Component, Transform, RotateTime)
DESCRIBE(ArrowNotificationForPlay, Component)
DESCRIBE(GradientColorTransitionObject, Component, color, previousObject)
DESCRIBE(ColorTransitionSubject, Component)
DESCRIBE(RenderTextureRaycast, Component, renderCamera)

void ToggleButton::OnFirstFrame() {
    std::erase_if(currentActives, [this](auto& button) { return !button || button == this; });
    if (!activeOnStart) return OnDeactivate();
    OnActivate();
    currentActives.push_back(this);
}

void ToggleButton::OnPointerClick(const PointerEvent&) {
    auto active = std::find_if(currentActives.begin(), currentActives.end(),
                               [this](auto& button) { return button && button->ID == ID; });
    if (active != currentActives.end()) {
        (*active)->OnDeactivate();
        currentActives.erase(active);
    }
    currentActives.push_back(this);
    if (ID == "EquipmentTab" && CharacterSelectPopup::Instance)
        CharacterSelectPopup::Instance->OpenScreen();
    OnActivate();
}

void ButtonScale::OnPointerDown(const PointerEvent&) {
    IconTransform->SetLocalScale(Vector3::One() * 0.8f);
}
void ButtonScale::OnPointerUp(const PointerEvent&) {
    IconTransform->SetLocalScale(Vector3::One());
}

void ExecuteOnPointerClick::OnPointerClick() {
    auto* receiver =
        OnPointerClickTarget ? OnPointerClickTarget->Get<PointerClickReceiver>() : nullptr;
    if (receiver)
        receiver->OnPointerClick({});
    else
        LogError("CustomError: Object doesn't contain OnPointerClick");
}

void FontAutoSizeControl::Initialize() {
    float smallest = std::numeric_limits<float>::max();
    for (auto& text : _texts) smallest = std::min(smallest, text->FontSize());
    for (auto& text : _texts) text->SetFontSize(smallest);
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

static float ScreenTallness() {
    return 1 / Screen::Aspect();
}

void UI_PanelMove::OnFirstFrame() {
    Rect* rect = Rect::Of(*object);
    if (!rect || ScreenTallness() <= 1.8f) return;
    if (moveY != 0) return rect->SetOffset(rect->Offset() + Vector2{0, float(moveY)});
    if (scale != 0) return object->SetLocalScale(Vector3::One() * scale);
    float inward = (Offset != 0 ? Offset : 40) * (Inverted ? -1.0f : 1.0f);
    rect->SetLowerLeft({inward, rect->LowerLeft().y});
    rect->SetUpperRight({-inward, rect->UpperRight().y});
}

void PanelMove::OnCreate() {
    Rect* rect = Rect::Of(*object);
    if (rect && ScreenTallness() >= 2)
        rect->SetUpperRight(rect->UpperRight() - Vector2{0, TopOffset});
}

void GlimmerUIMove::OnFirstFrame() {
    _startPosition = GlimmerEffect->object->LocalPosition();
    nextSweep = GameTime() + DelayMoveTime;
}

void GlimmerUIMove::OnFrame() {
    SceneObject& light = *GlimmerEffect->object;
    if (GameTime() >= nextSweep) {
        light.SetLocalPosition(_startPosition);
        nextSweep = GameTime() + RepeatMoveTime;
        sweepEnd = GameTime() + 1;
    }
    if (GameTime() >= sweepEnd) return;
    Vector3 along = light.LocalRotation() * Vector3::Right();
    light.SetLocalPosition(light.LocalPosition() + along * (MoveSpeed * FrameTime()));
}

Routine LoadingAnim::Appear() {
    CanvasGroup* group = object->Get<CanvasGroup>();
    if (group) group->opacity = 0;
    co_await Seconds(Chance().Range(0.5f, 1.5f));
    if (group) group->opacity = 1;
    if (Animator* animator = object->Get<Animator>()) animator->SetTrigger("FlashAnim");
}

void LoadingImageRotation::OnFrame() {
    _currentRotateTime -= FrameTime();
    if (_currentRotateTime > 0 || !Transform) return;
    _currentRotateTime = RotateTime;
    SceneObject& image = *Transform->object;
    image.SetLocalRotation(image.LocalRotation() * Quaternion::Euler(0, 0, -30));
}

void ArrowNotificationForPlay::OnFrame() {
    object->SetLocalScale(Vector3::One());
    Vector3 place = object->LocalPosition();
    if (place.y != 290) object->SetLocalPosition({place.x, 290, place.z});
}

void ColorTransitionSubject::OnFirstFrame() {
    for (auto* marker : Scenes::FindAll<GradientColorTransitionObject>())
        gradientColorTransitionObjects.push_back(marker);
}

// Between the colours of the markers above and below it.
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
    float part = (height - below) / (above->object->Position().y - below);
    image->color = Lerp(above->previousObject->color, above->color, part);
}

template <class Receiver>
Receiver* RenderTextureRaycast::Find(const PointerEvent& pointer) const {
    Rect* rect = Rect::Of(*object);
    if (!rect || !renderCamera) return nullptr;
    Vector2 place = (rect->FromScreen(pointer.position) - rect->Min()) / rect->Size().x;
    Vector2 part{place.x, place.y * rect->Size().x / rect->Size().y};
    Vector3 from = renderCamera->FromViewport({part.x, part.y, renderCamera->nearClip});
    Vector3 towards = renderCamera->FromViewport({part.x, part.y, renderCamera->farClip}) - from;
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
