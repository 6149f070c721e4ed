#include "game/services/Widgets.h"

#include "engine/Clock.h"
#include "engine/canvas/Rect.h"

DESCRIBE(ButtonScale, Component, IconTransform)
DESCRIBE(GlimmerUIMove, Component, GlimmerEffect, MoveSpeed, DelayMoveTime, RepeatMoveTime)
DESCRIBE(RayRotation, Component, _rotationSpeed)
DESCRIBE(LoadingImageRotation, Component, Transform, RotateTime)

void ButtonScale::OnPointerDown(const PointerEvent&) {
    IconTransform->SetLocalScale(Vector3::One() * 0.8f);
}

void ButtonScale::OnPointerUp(const PointerEvent&) {
    IconTransform->SetLocalScale(Vector3::One());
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

// Callers use unscaled time, so that pictures keep turning while a video pauses the game.
static void Turn(SceneObject& picture, float degrees) {
    picture.SetLocalRotation(picture.LocalRotation() * Quaternion::Euler(0, 0, degrees));
}

void RayRotation::OnFrame() {
    Turn(*object, _rotationSpeed * UnscaledFrameTime());
}

void LoadingImageRotation::OnFrame() {
    _currentRotateTime -= UnscaledFrameTime();
    if (_currentRotateTime > 0 || !Transform) return;
    _currentRotateTime = RotateTime;
    Turn(*Transform->object, -30);
}
