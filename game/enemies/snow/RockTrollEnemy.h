// Rock'n Troll: stays in place, turns to the closest player and lobs three rocks, one after
// another, each at where the player is at that moment.
#pragma once

#include "engine/Template.h"
#include "game/enemies/core/Turret.h"

class Projectile;

class RockTrollEnemy : public Turret {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> RockTrollBullet;

    void SetTarget(SceneObject* target) override;  // for the next three rocks
    void Attack() override;
    void ShootAnim();  // called by the animation, on each client

    void SyncTrollTarget(int view);

protected:
    void OnFirstFrame() override;
    SceneObject& TurningPart() const override { return *object; }

private:
    static constexpr int _maxNumOfBullets = 3;

    Ref<SceneObject> _target;
    int _numOfBullets = 0;  // thrown at the current target
};

// The legs always face the camera, whichever way the rest of him turns.
class RockTrollLegs : public Component {
protected:
    void OnFrame() override;
};
