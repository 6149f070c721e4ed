#include "game/level/LevelObjects.h"

#include "engine/physics/Collider.h"
#include "game/services/ParticleManager.h"

DESCRIBE(SceneObjects, void, Tag, Prefab)
DESCRIBE(EnvironmentGroup, void, Name, ObjectConfigurationGroup)
DESCRIBE(LevelMaker, Component, _environmentGroups)
DESCRIBE(LevelObject, Component, CustomTag)
DESCRIBE(FixFloor, Component, GO1, GO2)
DESCRIBE(EnvironmentObject, Component, environmentHitParticle)

void LevelMaker::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
}

void LevelMaker::OnFirstFrame() {
    for (const EnvironmentGroup& group : _environmentGroups)
        _objectsToInstantiate[group.Name] = group.ObjectConfigurationGroup;
}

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
