#include "game/level/Turning.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Drawn.h"

DESCRIBE(FollowOwner, Component, _owner, _material)
DESCRIBE(FaceCamera, Component)
DESCRIBE(LookUp, Component)
DESCRIBE(RotateObject, Component, RotateSpeed)
DESCRIBE(RotateObjectAnyAxis, Component, x, y, z, speed)
DESCRIBE(RotateFlare, Component, Speed)
DESCRIBE(RotateDestoyedPices, Component, Speed)
DESCRIBE(Shake, Component, Intencity, Speed)

static void Turn(SceneObject& object, Vector3 angles) {
    object.SetLocalRotation(object.LocalRotation() * Quaternion::Euler(angles));
}

void FollowOwner::OnFirstFrame() {
    if (_material) _material->sortingOrder = -60;
}

void FollowOwner::OnLateFrame() {
    if (_owner) object->SetPosition(_owner->Position());
}

void FaceCamera::OnCreate() {
    cam = Camera::Main();
}

void FaceCamera::OnLateFrame() {
    if (!cam) cam = Camera::Main();
    if (cam)
        object->SetRotation(
            Quaternion::Look((object->Position() - cam->object->Position()).Flat()));
}

void LookUp::OnLateFrame() {
    object->SetRotation({});
}

void RotateObject::OnFrame() {
    Turn(*object, {0, RotateSpeed * FrameTime(), 0});
}

void RotateObjectAnyAxis::OnFrame() {
    Turn(*object, Vector3{x, y, z} * (FrameTime() * speed));
}

void RotateFlare::OnFrame() {
    Turn(*object, {0, 0, Speed * FrameTime()});
}

void RotateDestoyedPices::OnFirstFrame() {
    _rb = object->Get<Body>();
}

void RotateDestoyedPices::OnFrame() {
    if (_rb && object->Position().y >= 1 && _rb->velocity != Vector3{})
        Turn(*object, Vector3::One() * (Speed * FrameTime()));
}

void Shake::OnEnable() {
    StopAllRoutines();
    StartRoutine(Swing());
}

Routine Shake::Swing() {
    for (float side = Chance().Chance(0.5f) ? 1 : -1;; side = -side) {
        Quaternion from = object->LocalRotation();
        Quaternion to = from * Quaternion::Euler(0, 0, Intencity * side);
        for (float part = 0; part < 1; part += FrameTime() * Speed) {
            object->SetLocalRotation(Slerp(from, to, part));
            co_await NextFrame();
        }
        object->SetLocalRotation(to);
    }
}
