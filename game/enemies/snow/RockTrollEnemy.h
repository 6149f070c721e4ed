// Rock'n Troll: stands, turns to the closest player and lobs three rocks at wherever he is, one a
// beat.
#pragma once

#include "game/enemies/core/Turret.h"

class Projectile;

class RockTrollEnemy : public Turret {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> RockTrollBullet;

    void SetTarget(SceneObject* target) override;  // of the next three
    void Attack() override;
    void ShootAnim();  // the clip's moment of the throw, on each client by itself

    void SyncTrollTarget(int view);

protected:
    void OnFirstFrame() override;
    SceneObject& TurningPart() const override { return *object; }

private:
    static constexpr int _maxNumOfBullets = 3;

    Ref<SceneObject> _target;
    int _numOfBullets = 0;  // thrown at him
};

// They look at the camera, wherever the rest of him turns.
class RockTrollLegs : public Component {
protected:
    void OnFrame() override;
};
