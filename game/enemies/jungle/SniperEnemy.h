// Hunter: walks, then aims at somebody with a red line, and fires one quick bullet along it.
#pragma once

#include "engine/sound/Sound.h"
#include "game/combat/MatrixMovingEnemies.h"

class DangerSign;
class Projectile;

class SniperEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> SniperBullet;
    Ref<DangerSign> Indicator;  // the line; shown while it aims
    bool HoldsAim = false;      // for a moment before the shot, so that one can leave the line

    void SetTarget(SceneObject* target) { _target = target; }
    virtual void StartAiming();
    void StopAiming();

    void Attack() override;  // one shot

    void SetIsAming(bool isAiming);
    void SyncBullet();

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void TurnToTarget();
    void DrawLine();

    Ref<SceneObject> _target;
    bool _isAiming = false;
    SoundHandle aimingSound;
};
