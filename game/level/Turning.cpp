#include "game/level/Turning.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"

DESCRIBE(LookUp, Component)
DESCRIBE(RotateObject, Component, RotateSpeed)
DESCRIBE(RotateDestoyedPices, Component, Speed)

void TurnBy(SceneObject& object, Vector3 angles) {
    object.SetLocalRotation(object.LocalRotation() * Quaternion::Euler(angles));
}

void LookUp::OnLateFrame() {
    object->SetRotation({});
}

void RotateObject::OnFrame() {
    TurnBy(*object, {0, RotateSpeed * FrameTime(), 0});
}

void RotateDestoyedPices::OnFirstFrame() {
    _rb = object->Get<Body>();
}

void RotateDestoyedPices::OnFrame() {
    if (_rb && object->Position().y >= 1 && _rb->velocity != Vector3{})
        TurnBy(*object, Vector3::One() * (Speed * FrameTime()));
}
