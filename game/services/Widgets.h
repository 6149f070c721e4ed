// Small parts of screens.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "engine/canvas/Touches.h"

class Animator;
class Camera;
class CanvasGroup;
class Image;
class Label;
class Rect;

// One of a group is active: those with the same ID.
class ToggleButton : public Component, public PointerClickReceiver {
public:
    std::string ID;
    bool activeOnStart = false;

    void OnPointerClick(const PointerEvent& pointer) override;
    virtual void OnActivate() = 0;
    virtual void OnDeactivate() = 0;

protected:
    void OnFirstFrame() override;

private:
    static inline std::vector<Ref<ToggleButton>> currentActives;
};

class ButtonScale : public Component, public PointerDownReceiver, public PointerUpReceiver {
public:
    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;

private:
    Ref<SceneObject> IconTransform;
};

// Passes a tap on to another part.
class ExecuteOnPointerClick : public Component {
public:
    void OnPointerClick();

private:
    Ref<SceneObject> OnPointerClickTarget;
};

// Gives several texts the size of the smallest.
class FontAutoSizeControl : public Component {
public:
    void Initialize();

private:
    std::vector<Ref<Label>> _texts;
};

// Square cells that share the width of the canvas.
class GridLayoutController : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> canvas;
    float _canvasWidth = -1;
};

// Make room on tall screens.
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

// Appear after a moment of their own.
class LoadingAnim : public Component {
protected:
    void OnFirstFrame() override { StartRoutine(Appear()); }

private:
    Routine Appear();
};

class LoadingImageRotation : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Rect> Transform;
    float RotateTime = 0.08f, _currentRotateTime = 0;
};

class ArrowNotificationForPlay : public Component {
protected:
    void OnFrame() override;
};

// A colour that belongs to a height, and who changes its colour between them.
class GradientColorTransitionObject : public Component {
public:
    Color color;
    Ref<GradientColorTransitionObject> previousObject;  // the one below
};

class ColorTransitionSubject : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    std::vector<Ref<GradientColorTransitionObject>> gradientColorTransitionObjects;
};

// A picture of another part of the world: touches reach what stands there.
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
