#include "game/level/EnvironmentObject.h"

#include "engine/physics/Collider.h"
#include "game/services/ParticleManager.h"

DESCRIBE(EnvironmentObject, Component, environmentHitParticle)

static bool IsShot(const Collider& collider) {
    const std::string& tag = collider.object->tag;
    return tag == "Bullet" || tag == "FakeBullet";
}

void EnvironmentObject::CheckContent(ContentReport& report) const {
    ParticleManager::CheckName(environmentHitParticle, report);
}

void EnvironmentObject::OnContactBegin(const Contact& contact) {
    if (IsShot(*contact.other)) Show(contact.point, -contact.normal);
}

void EnvironmentObject::OnTriggerEnter(Collider* other) {
    if (IsShot(*other)) Show(other->object->Position(), -other->object->Forward());
}

void EnvironmentObject::Show(Vector3 place, Vector3 way) const {
    if (SceneObject* effect = ParticleManager::ShowAt(environmentHitParticle, place))
        effect->SetRotation(Quaternion::Look(way));
}
