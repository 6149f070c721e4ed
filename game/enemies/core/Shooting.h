// Fires enemy shots, with their flash, sound and warning:
//     Shoot(*this, SniperBullet, {Muzzle}, {.flash = "Shoot", .threat = "Hunter_Bullet"});
#pragma once

#include "game/enemies/core/EnemyShot.h"

class EnemyBehavior;

struct ShotOptions {
    std::string flash = {};         // effect at each muzzle
    std::string sound = {};         // played once
    std::string threat = "Shot";    // key by which the bot partner is warned of each shot ...
    SceneObject* target = nullptr;  // ... who it is aimed at ...
    Vector3 impact = {};            // ... and where it lands
    std::vector<float> angles{0};   // one shot per angle, in degrees from the muzzle's direction
};

std::vector<Projectile*> Shoot(EnemyBehavior& shooter, const Template<Projectile>& shot,
                               const Muzzles& muzzles, const ShotOptions& options = {});
// For remote calls: uses the muzzle's position and rotation on the client that fired.
Projectile* Shoot(EnemyBehavior& shooter, const Template<Projectile>& shot, Vector3 position,
                  Quaternion rotation, const ShotOptions& options = {});

// Lobs a shot in an arc to a destination. Returns null if the template is not a LobbedShot.
LobbedShot* Lob(EnemyBehavior& shooter, const Template<Projectile>& shot, Vector3 position,
                Vector3 destination, float angle, const ShotOptions& options = {});
