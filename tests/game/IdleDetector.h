// Measures how long an enemy stays idle. It has to attack now and then, or to move if it never
// attacks. Enemies that it spawns are removed, and both sides are kept healed.
#pragma once

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/ObjectMap.h"
#include "engine/Scenes.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Projectile.h"
#include "game/enemies/core/DangerSign.h"
#include "game/level/traps/Trap.h"

class IdleDetector {
public:
    explicit IdleDetector(Ref<EnemyBehavior> enemy) : enemy(enemy) {
        enemy->HasKnockback = false;
        Restart();
    }

    // Call in every frame.
    void Update() {
        PlayerParameters& hero = *Player::Instance->Stats();
        // A shot that appears on the hero hits before it is seen here, so lost health counts as an
        // attack.
        if (hero.CurrentHP < hero.MaxHealth) lastAttack = FrameNumber();
        hero.CurrentHP = hero.MaxHealth;
        bool isLeft = FrameNumber() / 300 % 2 == 0;  // the hero changes sides, so chasers must move
        if (FrameNumber() % 300 == 0)
            Player::Instance->object->SetPosition({isLeft ? 2.5f : 8.5f, 0, -5});
        if (!enemy || FrameNumber() % 10 != 0) return;
        enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
        for (EnemyBehavior* other : Scenes::FindAll<EnemyBehavior>())
            if (!BelongsToEnemy(*other)) other->object->Destroy();
        int now = FrameNumber();
        if (HasNewAttack()) {
            hasAttacked = true;
            lastAttack = now;
        }
        if (Distance(enemy->object->Position(), lastPosition) > 0.5f) {
            lastPosition = enemy->object->Position();
            lastMove = now;
        }
        longestIdle = std::max(longestIdle, now - (hasAttacked ? lastAttack : lastMove));
    }
    void Restart() {
        lastAttack = lastMove = FrameNumber();
        longestIdle = 0;
    }
    bool WasIdleTooLong() const { return !enemy || longestIdle > 8 * 60; }

private:
    bool BelongsToEnemy(const Component& other) const {  // or is the enemy itself
        const SceneObject* ancestor = other.object;
        while (ancestor && ancestor != enemy->object) ancestor = ancestor->Parent();
        return ancestor;
    }
    // True if there is a danger marker on the ground, or a new shot or mine.
    bool HasNewAttack() {
        ObjectMap<Component, bool> before;
        std::swap(seen, before);
        for (Projectile* shot : Scenes::FindAll<Projectile>())
            if (shot->GetOwner() && BelongsToEnemy(*shot->GetOwner())) seen[shot] = true;
        for (Trap* mine : Scenes::FindAll<Trap>()) seen[mine] = true;
        return Scenes::FindFirst<DangerSign>() ||
               std::ranges::any_of(seen, [&](auto& now) { return !before.Has(now.first); });
    }

    Ref<EnemyBehavior> enemy;
    Vector3 lastPosition;
    ObjectMap<Component, bool> seen;
    bool hasAttacked = false;
    int lastAttack, lastMove, longestIdle;
};
