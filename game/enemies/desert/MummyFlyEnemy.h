// BallDer: a ghost that flies about, gathers a burning ball above its head and hurls it at where a
// player stood.
#pragma once

#include "game/enemies/core/GlidingEnemy.h"
#include "game/enemies/desert/MagmaBall.h"

class MummyFlyEnemy : public GlidingEnemy {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<MagmaBallCreation> MagmaBallCreationPrefab;
    int FireDamageTicks = 4, FireDamageDuration = 2;  // of the ground that its balls set on fire

    void StartAttack() override;
    void Attack() override;  // throws one ball

    void SyncBallDerAttackAnim();
    void SyncBallDerFireBall(Vector3 start, Vector3 destination);
};
