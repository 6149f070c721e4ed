// A mortar shell. What it leaves where it lands is the template's choice: an explosion, a poisoned
// or burning ground, or a burst of bullets.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class PlayerBehavior;

struct GroundFire {  // of the ground it lights
    int Duration, Ticks, Damage;
};

class ParabolBullet : public LobbedShot {
public:
    Template<> PoisonObject;  // the ground; a shell that leaves one poisons whom it hits
    Template<> _explosionEffect;
    bool IsBoomerEnemy = false;  // bursts
    Template<Projectile> BoomerSprayingBullet;
    Muzzles BoomerSprayedBulletSpawnPositions;

    // For the thrower, right after the creation.
    void SetTarget(Vector3 target) { SetDestination(target); }
    void SetFiringAngle(float angle) { FiringAngle = angle; }
    void SetDamageForChild(int damage) { _damage = damage; }  // else the shell's own
    void SetOnTrueIfIsBoomerenemy() { IsBoomerEnemy = true; }
    void SetGroundFire(GroundFire fire) {
        groundFire = fire;
    }  // else as the ground's template says

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void Land() override;
    void Strike(PlayerBehavior& player, bool isPoisoned);
    void LeaveGround(const Template<>& ground) const;

private:
    void Burst();

    std::optional<int> _damage;
    std::optional<GroundFire> groundFire;
};
