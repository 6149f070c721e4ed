// The arrow before the hero's feet: the further the stick is pushed, the further ahead it lies.
#pragma once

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

private:
    bool ikActive = false;
    Ref<SceneObject> leftHandObj;
    Ref<SceneObject> arm;
};
