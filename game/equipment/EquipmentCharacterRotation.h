// The hero's image on the equipment page: dragging turns him around, and a tap makes him greet the
// player.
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
    float _rotationY = 0;  // degrees from his usual direction
    float _rotateSpeedModifier = 0.5f;
};
