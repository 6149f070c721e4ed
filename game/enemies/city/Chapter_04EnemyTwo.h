// Rango: a traffic cone that hops about and throws its sign, which comes back from the next wall.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Chapter_04EnemyTwo : public MatrixMovingEnemies {
public:
    Ref<SceneObject> SpawnPos;
    Ref<SceneObject> Boomerang;  // in its hand
    Template<Projectile> Ch_04EnemyTwoBullet;
    int MaxBulletNum = 1;  // in flight at once

    int BulletNumber() const;     // in flight
    void StartAttack() override;  // unless its hand is empty

    void ShootAnim();  // called by the animation
    void InstantiateBullet(Vector3 position, Vector3 angles);

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::vector<Ref<Projectile>> thrownSigns;
};
