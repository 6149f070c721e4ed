// The arrow before the hero's feet: the further the stick is pushed, the further ahead it lies.
#pragma once

#include <optional>

#include "engine/Component.h"

class Rect;

class Indicator : public Component {
public:
    Ref<SceneObject> IndicatorObject;
    float IndicatorDistanceFromThumb = 1.6f;
    bool IndicatorMoved = false;  // the stick is pushed

protected:
    void OnFrame() override;

private:
    static constexpr float _maxThumbMove = 50;  // its full travel
    Ref<SceneObject> _thumb;
};

// Puts a character's left hand on its weapon.
class IKControl : public Component {
public:
    void Refresh();  // after each change of weapon

protected:
    void OnFirstFrame() override { Refresh(); }
    void OnLimbTargets() override;
    virtual Ref<SceneObject> Grip() const;  // where it lies; none: the arm hangs

private:
    static constexpr float _mostShift = 0.42f;  // of the shoulder, where the arm is too short

    Ref<SceneObject> leftHandObj;
    Ref<SceneObject> arm, hand;        // hand: a point of the arm
    std::optional<Vector3> _shoulder;  // where the arm hangs while it holds nothing
};
