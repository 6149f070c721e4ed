#include "game/enemies/core/ContactDamage.h"

#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/stage/GameControl.h"

void ContactDamage::Begin(EnemyBehavior& owner, float seconds) {
    enemy = &owner;
    int resistance = Player::Instance ? Player::Instance->CollisionDamageResistance : 0;
    damage = std::max(owner.Stats()->CurrentDamage - resistance, 0);
    interval = left = seconds;
}

bool ContactDamage::IsAlive() const {
    return enemy && enemy->Stats()->CurrentHP >= 1;
}

void ContactDamage::Hit(PlayerBehavior* player) {
    if (player) player->OnTakeDamage(std::make_shared<CollisionDamage>(damage), enemy, false);
}

static bool IsHuman(const Collider& other) {
    return other.object->tag == "Player" || other.object->tag == "FakePlayer";
}

void ContactDamage::Enter(const Collider& other) {
    if (IsAlive() && IsHuman(other)) Hit(other.object->Get<PlayerBehavior>());
}

void ContactDamage::Stay(const Collider& other) {
    if (!IsAlive() || other.object->tag != "Player" || GameControl::Instance->IsPaused()) return;
    left -= FrameTime();
    if (left > 0) return;
    left = interval;
    Hit(Player::Instance.Get());
}

void ContactDamage::Leave(const Collider& other) {
    if (IsHuman(other)) left = interval;
}
