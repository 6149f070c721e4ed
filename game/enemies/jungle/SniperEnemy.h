// Hunter: walks, then aims at a player with a red line, and fires one quick bullet along it.
#pragma once

#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/sound/Sound.h"
#include "game/combat/MatrixMovingEnemies.h"

class DangerSign;
class Projectile;

class SniperEnemy : public MatrixMovingEnemies {
public:
    Ref<SceneObject> BulletSpawnPosition;
    Template<Projectile> SniperBullet;
    Ref<DangerSign> Indicator;  // the line; shown while it aims
    bool HoldsAim = false;      // stops turning just before the shot, so players can dodge

    void SetTarget(SceneObject* target) { _target = target; }
    virtual void StartAiming();
    void StopAiming();

    void Attack() override;  // fires one shot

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
