#include "game/onboarding/MentorBullet.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(MentorBullet, Projectile, BulletSpeed)

void MentorBullet::OnFirstFrame() {
    _direction = object->Right().Flat().Normalized();
}

void MentorBullet::OnFrame() {
    if (!IsStagePaused()) object->SetPosition(object->Position() + _direction * BulletSpeed);
}

void MentorBullet::OnTriggerEnter(Collider* other) {
    SceneObject& hit = *other->object;
    bool isWall = hit.tag == "Walls" || hit.tag == "StaticWalls";
    if (!IsAlive() || (hit.tag != "Enemy" && !isWall)) return;
    auto* queue = isWall ? nullptr : hit.Get<DamageControl>();
    if (queue) queue->AddDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner);
    if (isWall)  // the wall's centre may be far away
        ParticleManager::ShowAt("EnemyHit", object->Position());
    else
        ParticleManager::ShowOnCharacter("EnemyHit", hit);
    object->Destroy();
}
