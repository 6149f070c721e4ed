// Lieutenant Zudir, a bush of flowers on a ring that a rider turns. He never leaves his place. Each
// of his three volleys has its own flowers, which close into buds before they fire.
#pragma once

#include "game/Enumerations.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/Turret.h"

class DestroyedBosses;

class PlantBossEnemy : public Turret {
public:
    PlantBossAttackTypes AttackType = PlantBossAttackTypes::FiveBulletsAttack;
    bool AttackFinished = false;
    Ref<SceneObject> BodyToRotate;

    void SetTarget(SceneObject* target) override;
    void StartAttack() override;  // the flowers close ...
    void StopAttack() override;   // ... and open
    void Attack() override;
    void DoOnDeath() override;
    void DrawBreath();  // called by an animation event of the mouth

    // Remote calls from the master client.
    void ZudirBossSyncMove(Vector3 direction, float speed, Vector3 target);
    void SyncPlantBossAttacks(const Values& volley);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;
    SceneObject& TurningPart() const override { return *BodyToRotate; }

private:
    Values AimFlowers(const Muzzles& flowers) const;
    Values AimSpread() const;
    void Fire(SceneObject& muzzle, Vector3 angles);

    Template<DestroyedBosses> DestroyedVersion;
    Template<Projectile> PlantBossBullet;
    Muzzles FiveBulletsSpawnPos;   // three, despite the name
    Muzzles SevenBulletsSpawnPos;  // five, despite the name
    Ref<SceneObject> SpawnPosForRandomBullets;
    int NumberOfRandomBullets = 9;
    float TimeToShoot = 0.6f;  // seconds for which the buds are visible

    float _timeLeft = 0;  // until the buds fire
    Vector3 _targetPos;
    bool _moveZudirOnSlaveSide = false;
};

// Flies level until it is as far from the boss as its target was, then drops.
class PlantBossBullet : public StraightShot {
public:
    float DecresseYPositionSpeed = 0.06f;  // units a frame

    void SetDistanceAndposition(float distance, Vector3 enemyPosition) {
        _distance = distance;
        _enemyPosition = enemyPosition;
    }

protected:
    void Fly() override;

private:
    float _distance = 0;
    Vector3 _enemyPosition;
};
