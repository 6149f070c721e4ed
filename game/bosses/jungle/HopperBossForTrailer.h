// Major Hopper's simple double: stands still, faces the hero, and fires one shot after another.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class DestroyedBosses;

class HopperBossForTrailer : public MatrixMovingEnemies {
public:
    void Move() override {}
    void Attack() override {}
    void AttackMultiplayer(Vector3, float, bool) override {}
    void DoOnDeath() override;

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Ref<SceneObject> _childBody;  // turns to the hero
    float _rotateSpeed = 90;      // degrees a second
    float _resetTimeToShoot = 1;  // seconds between two shots
    Ref<SceneObject> _shootEffectSpawnPos;
    Muzzles _randomSpawnPositions;
    Template<DestroyedBosses> _destroyedVersion;
    Template<Projectile> GrasshopperBossBullet;

    float _timeToShoot = 1;
};
