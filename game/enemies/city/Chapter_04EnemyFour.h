// Booha: a cat in a box that wanders about. Now and then it stops, turns to the closest player and
// lobs its fish at him.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"

class Projectile;

class Chapter_04EnemyFour : public MatrixMovingEnemies {
public:
    float TimeToShootMin = 2, TimeToShootMax = 3.5f;  // seconds from throw to throw
    Ref<SceneObject> SpawnPos;
    Ref<SceneObject> Fish;  // in its hand, unless it flies
    Template<Projectile> Ch_04EnemyFourBullet;

    // The clip's moments. The last one alone lets it walk again, also after a pause.
    void Mew();
    void Shoot_Anim();
    void FishActive_AnimEvent();

    void InstantiateBullet(Vector3 place, Vector3 destination);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Shoot();
    void DrawTimeToShoot();

    Ref<SceneObject> _target;
    Vector3 targetPlace;  // the last one known
    float _timeToShoot = 0;
    bool _rotate = false;  // to the target, before the throw
};
