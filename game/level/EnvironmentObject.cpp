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
    if (IsShot(*contact.other)) ShowHit(contact.point, -contact.normal);
}

void EnvironmentObject::OnTriggerEnter(Collider* other) {
    if (IsShot(*other)) ShowHit(other->object->Position(), -other->object->Forward());
}

void EnvironmentObject::ShowHit(Vector3 position, Vector3 direction) const {
    if (SceneObject* effect = ParticleManager::ShowAt(environmentHitParticle, position))
        effect->SetRotation(Quaternion::Look(direction));
}
