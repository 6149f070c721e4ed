#include "game/modes/plane/QuarnPlaneDestructed.h"

#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "game/services/ParticleManager.h"

DESCRIBE(QuarnPlaneDestructed, Component, _leftTopBarrelRigidBodies, _leftBottonBarrelRigidBodies,
         _rightTopBarrelRigidBodies, _rightBottonBarrelRigidBodies, _frontStuffRigidBodies,
         _backStuffRigidBodies, _minMaxXForce, _minMaxYForce, _minMaxZForce, _minMaxTorque,
         _effectHolder)

void QuarnPlaneDestructed::OnFirstFrame() {
    for (Body* part : object->GetAllInChildren<Body>())
        poses.push_back({part, part->object->Position(), part->object->Rotation()});
}

void QuarnPlaneDestructed::OnFrame() {
    if (Developer::KeyWentDown(Key::Backspace)) Destruction();
    if (Developer::KeyWentDown(Key::Space)) ResetPosition();
}

void QuarnPlaneDestructed::Destruction() {
    ParticleManager::ShowAt("QuarnPlaneDeathExplosion", _effectHolder->Position());
    Sound::Play("Plane_Crash");
    for (const Parts* left : {&_leftTopBarrelRigidBodies, &_leftBottonBarrelRigidBodies})
        Throw(*left, -Vector3::Right());
    for (const Parts* right : {&_rightTopBarrelRigidBodies, &_rightBottonBarrelRigidBodies})
        Throw(*right, Vector3::Right());
    Throw(_frontStuffRigidBodies, Vector3::Forward());
    Throw(_backStuffRigidBodies, -Vector3::Forward());
}

void QuarnPlaneDestructed::Throw(const Parts& parts, Vector3 direction) const {
    auto randomIn = [](Vector2 range) { return Chance().Range(range.x, range.y); };
    Vector3 aside = Cross(Vector3::Up(), direction);
    for (const Ref<Body>& part : parts) {
        if (!part) continue;
        float ahead = randomIn(_minMaxXForce), up = randomIn(_minMaxYForce),
              sideways = randomIn(_minMaxZForce);
        float turn = randomIn(_minMaxTorque);
        part->isKinematic = false;
        part->AddForce(direction * ahead + Vector3::Up() * up +
                       aside * (sideways * float(Chance().Range(-1, 2))));
        part->angularVelocity = aside * turn;  // rolls the way it is thrown
    }
}

void QuarnPlaneDestructed::ResetPosition() {
    for (const Pose& pose : poses) {
        if (!pose.part) continue;
        pose.part->isKinematic = true;
        pose.part->velocity = pose.part->angularVelocity = {};
        pose.part->object->SetPosition(pose.position);
        pose.part->object->SetRotation(pose.rotation);
    }
}
