// Booha: a cat in a box that wanders about. Now and then it stops, turns to the closest player and
// lobs its fish at them.
#pragma once

#include "engine/Template.h"
#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Chapter_04EnemyFour : public MatrixMovingEnemies {
public:
    float TimeToShootMin = 2, TimeToShootMax = 3.5f;  // seconds between throws
    Ref<SceneObject> SpawnPos;
    Ref<SceneObject> Fish;  // in its hand; hidden after a throw
    Template<Projectile> Ch_04EnemyFourBullet;

    // Called by the animation. Only FishActive_AnimEvent makes it walk again, even after a pause.
    void Mew();
    void Shoot_Anim();
    void FishActive_AnimEvent();

    void InstantiateBullet(Vector3 position, Vector3 destination);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Shoot();
    void RandomizeShotTimer();

    Ref<SceneObject> _target;
    Vector3 targetPosition;  // the target's last known position
    float _timeToShoot = 0;
    bool _rotate = false;  // turning to the target before a throw
};
