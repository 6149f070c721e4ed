#include "game/skills/HolyTouchProjectile.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/stage/Roster.h"

DESCRIBE(HolyTouchProjectile, Component, Speed)

void HolyTouchProjectile::OnFirstFrame() {
    object->DestroyAfter(5);
}

void HolyTouchProjectile::OnFrame() {
    Vector3 direction = object->Forward().Flat().Normalized();
    object->SetPosition(object->Position() + direction * (Speed * FrameTime()));
}

void HolyTouchProjectile::OnTriggerEnter(Collider* other) {
    if (!_detectCollisions) return;
    if (other->object->tag == "Walls") return object->Destroy();
    if (other->object->tag != "Enemy") return;
    if (Ref<EnemyBehavior>* enemy = Roster::Present->EnemyDictionary.Find(other->object))
        (*enemy)->Stats()->DamageControl->AddDamage(
            std::make_shared<RangedDamage>(Parameters::HolyTouchDamage, nullptr), nullptr);
}
