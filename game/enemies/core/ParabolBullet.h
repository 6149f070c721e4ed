// A mortar shell. Its template decides what it leaves where it lands: an explosion, poisoned or
// burning ground, or a burst of bullets.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class PlayerBehavior;

struct FireStats {  // damage of the burning ground that a shell leaves
    int Duration, Ticks, Damage;
};

class ParabolBullet : public LobbedShot {
public:
    Template<> PoisonObject;  // poisoned or burning ground; if set, a direct hit poisons too
    Template<> _explosionEffect;
    bool IsBoomerEnemy = false;  // bursts into bullets
    Template<Projectile> BoomerSprayingBullet;
    Muzzles BoomerSprayedBulletSpawnPositions;

    // Called by the thrower, right after creation.
    void SetTarget(Vector3 target) { SetDestination(target); }
    void SetFiringAngle(float angle) { FiringAngle = angle; }
    void SetDamageForChild(int damage) { _damage = damage; }  // of the bullets; else the shell's
    void SetOnTrueIfIsBoomerenemy() { IsBoomerEnemy = true; }
    void SetGroundFire(FireStats fire) { groundFire = fire; }  // else as in the ground's template

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void Land() override;
    void Strike(PlayerBehavior& player, bool isPoisoned);
    void SpawnGroundHazard(const Template<>& ground) const;

private:
    void Burst();

    std::optional<int> _damage;
    std::optional<FireStats> groundFire;
};
