// Measures how long an enemy stays idle. It has to attack now and then, or to move if it never
// attacks. Enemies that it spawns are removed, and both sides are kept healed.
#pragma once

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
        Forget();
    }

    // Call in every frame.
    void Look() {
        PlayerParameters& hero = *Player::Instance->Stats();
        // A shot that appears on the hero hits before it is seen here, so lost health counts as an
        // attack.
        if (hero.CurrentHP < hero.MaxHealth) attack = FrameNumber();
        hero.CurrentHP = hero.MaxHealth;
        bool isLeft = FrameNumber() / 300 % 2 == 0;  // keeps chasing enemies on the move
        if (FrameNumber() % 300 == 0)
            Player::Instance->object->SetPosition({isLeft ? 2.5f : 8.5f, 0, -5});
        if (!enemy || FrameNumber() % 10 != 0) return;
        enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
        for (EnemyBehavior* other : Scenes::FindAll<EnemyBehavior>())
            if (!IsPart(*other)) other->object->Destroy();
        int now = FrameNumber();
        if (HasNewAttack()) {
            hasAttacked = true;
            attack = now;
        }
        if (Distance(enemy->object->Position(), place) > 0.5f) {
            place = enemy->object->Position();
            move = now;
        }
        longest = std::max(longest, now - (hasAttacked ? attack : move));
    }
    void Forget() {
        attack = move = FrameNumber();
        longest = 0;
    }
    bool WasIdleTooLong() const { return !enemy || longest > 8 * 60; }

private:
    bool IsPart(const Component& other) const {  // or the enemy itself
        const SceneObject* at = other.object;
        while (at && at != enemy->object) at = at->Parent();
        return at;
    }
    // True if there is a danger marker on the ground, or a new shot or mine.
    bool HasNewAttack() {
        ObjectMap<Component, bool> before;
        std::swap(seen, before);
        for (Projectile* shot : Scenes::FindAll<Projectile>())
            if (shot->GetOwner() && IsPart(*shot->GetOwner())) seen[shot] = true;
        for (Trap* mine : Scenes::FindAll<Trap>()) seen[mine] = true;
        return Scenes::FindFirst<DangerSign>() ||
               std::ranges::any_of(seen, [&](auto& now) { return !before.Has(now.first); });
    }

    Ref<EnemyBehavior> enemy;
    Vector3 place;
    ObjectMap<Component, bool> seen;
    bool hasAttacked = false;
    int attack, move, longest;
};
