// How enemies shoot: the shots with all that belongs to them.
//     Shoot(*this, SniperBullet, {Muzzle}, {.flash = "Shoot", .threat = "Hunter_Bullet"});
#pragma once

#include "game/enemies/core/EnemyShot.h"

class EnemyBehavior;

struct ShotOptions {
    std::string flash = {};         // an effect at each muzzle
    std::string sound = {};         // once
    std::string threat = "Shot";    // the key by which the bot partner hears of each one ...
    SceneObject* target = nullptr;  // ... whom it is for ...
    Vector3 impact = {};            // ... and where it comes down
    std::vector<float> angles{0};   // a shot each, in degrees beside the muzzle's way
};

std::vector<Projectile*> Shoot(EnemyBehavior& who, const Template<Projectile>& shot,
                               const Muzzles& muzzles, const ShotOptions& options = {});
// From where the muzzle is on the client that tells of the shot.
Projectile* Shoot(EnemyBehavior& who, const Template<Projectile>& shot, Vector3 place,
                  Quaternion way, const ShotOptions& options = {});

// In an arc onto a place. None when the template is no such shot.
LobbedShot* Lob(EnemyBehavior& who, const Template<Projectile>& shot, Vector3 place,
                Vector3 destination, float angle, const ShotOptions& options = {});
