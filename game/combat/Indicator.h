// The arrow in front of the hero's feet: the further the stick is pushed, the further ahead it is.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Math.h"

class Rect;

class Indicator : public Component {
public:
    Ref<SceneObject> IndicatorObject;
    float IndicatorDistanceFromThumb = 1.6f;
    bool IndicatorMoved = false;  // the stick is pushed

protected:
    void OnFrame() override;

private:
    static constexpr float _maxThumbMove = 50;  // the stick's full travel
    Ref<SceneObject> _thumb;
};

// Puts a character's left hand on its weapon.
class IKControl : public Component {
public:
    void Refresh();  // call after changing weapons

protected:
    void OnFirstFrame() override { Refresh(); }
    void OnLimbTargets() override;
    virtual Ref<SceneObject> Grip() const;  // where the hand goes; if null, the arm hangs

private:
    static constexpr float _maxShift = 0.42f;  // of the shoulder, if the arm is too short

    Ref<SceneObject> leftHandObj;
    Ref<SceneObject> arm, hand;        // hand: a point on the arm
    std::optional<Vector3> _shoulder;  // the arm's local position at rest
};
