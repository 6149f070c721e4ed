// The hero's picture on the equipment page: a finger turns him around, a tap lets him greet.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/canvas/Touches.h"

class EquipmentCharacterRotation : public Component,
                                   public DragReceiver,
                                   public PointerClickReceiver {
public:
    void OnDragBegin(const PointerEvent&) override { _touch = true; }
    void OnDrag(const PointerEvent& pointer) override;
    void OnDragEnd(const PointerEvent&) override { _touch = false; }
    void OnPointerClick(const PointerEvent&) override;

protected:
    void OnFrame() override;

private:
    SceneObject& Hero() const;
    void Turn(float degrees);

    bool _touch = false;
    float _rotationY = 0;  // from where he looks by himself
    float _rotateSpeedModifier = 0.5f;
};
