// Small animated parts of screens.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/canvas/Touches.h"

class Rect;

// Shrinks its icon while pressed.
class ButtonScale : public Component, public PointerDownReceiver, public PointerUpReceiver {
public:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;

private:
    Ref<SceneObject> IconTransform;
};

// A light that sweeps over a button now and then.
class GlimmerUIMove : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<Rect> GlimmerEffect;
    float MoveSpeed = 800, DelayMoveTime = 1, RepeatMoveTime = 4;
    Vector3 _startPosition;
    double nextSweep = 0, sweepEnd = 0;
};

class RayRotation : public Component {  // rotating rays behind something special
protected:
    void OnFrame() override;

private:
    float _rotationSpeed = 20;  // degrees per second
};

// A spinner that turns one spoke at a time while something is awaited.
class LoadingImageRotation : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> Transform;
    float RotateTime = 0.08f, _currentRotateTime = 0;
};
