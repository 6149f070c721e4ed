// Ruz Averevar, a mountain that never leaves its place. He hurls stones at a player with one fist
// after the other, spins and flings them in all directions, or lifts his cap off three rockets.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Turret.h"

class RockTrollBossEnemy : public Turret {
public:
    // His latest attack. Only the spiral may come twice in a row, so with this initial value the
    // first attack can be any.
    RockTrollBossAttackTypes AttackType = RockTrollBossAttackTypes::SpiralAttack;

    void SetTarget(SceneObject* target) override;
    void StartAttack() override;
    void StopAttack() override;
    void Attack() override;

    // Called by animation events, on each client.
    void RapidShootAnim();
    void SpiralAttack();
    void RocksAttackAnim();
    void EventAttackSound();
    void EventRotationAttackSound();

    void SyncRockTrollBossTarget(int view);
    void SyncRockTrollBossSpiralAttack(float rotationSpeed, float timeToNext, bool isOn);
    void SyncRockTrollBossRollAtack(Vector3 place, Vector3 angles);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    SceneObject& TurningPart() const override { return *object; }

private:
    void Spin();
    void FireRockets();
    void ShareSpin(bool isOn);

    Template<Projectile> RockTrollBossParabolBullet, RockTrollBossSpiralBullet;
    Template<Projectile> RockTrollBossRocketBullet;
    Ref<SceneObject> BulletSpawnPosition, BulletSpiralSpawnPos, BodyToRotate;
    Ref<SceneObject> RockTrails;  // behind his fists, while he spins
    Ref<SceneObject> RightImpact, LeftImpact;
    Muzzles RocketSpawnPositions;
    int MaxNumOfBullets = 6;  // stones in a row
    float SpiralTimer = 4, TimeForSpiralBullets = 0.1f, TimeForNextRocket = 0.5f;  // seconds
    float XZOffsetForRockets = 0.5f;  // distance between the points that the rockets steer for

    Ref<SceneObject> _target;
    int _numOfBullets = 0, _numberOfRockets = 0;  // of this attack
    float _spiralTimer = 0;
    float _timeForSpiralBullets = 0, _resetTImeForNextRocket = 0;  // until the next stone or rocket
    bool isSpinning = false;
    bool StartRocksAttack = false;  // his fists have come down
};
