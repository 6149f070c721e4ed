#include "game/modes/towers/TowerBullets.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/stage/Roster.h"

DESCRIBE(TowerParabolBullet, LobbedShot, RangeForDamage)
DESCRIBE(TowerRegularBullet, EnemyShot, Speed)

static void Hurt(const EnemyBehavior& enemy, int damage) {
    enemy.Stats()->DamageControl->AddDamage(std::make_shared<RangedDamage>(damage, nullptr),
                                            nullptr);
}

void TowerParabolBullet::SetDestinationAndDamage(Vector3 dest, int damage) {
    SetDestination(dest);
    SetDamage(damage);
}

void TowerParabolBullet::Land() {
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary)
        if (enemyObject && Distance(enemyObject->Position(), object->Position()) <= RangeForDamage)
            Hurt(*enemy, Damage);
    LobbedShot::Land();
}

void TowerRegularBullet::Fly() {
    object->SetPosition(object->Position() + object->Forward() * (Speed * FrameTime()));
}

void TowerRegularBullet::OnTriggerEnter(Collider* other) {
    if (other->object->tag == "Enemy") {
        if (auto* enemy = Roster::Present->EnemyDictionary.Find(other->object))
            Hurt(**enemy, Damage);
    } else if (!IsWallOrDoor(*other)) {
        return;
    }
    object->Destroy();
}
