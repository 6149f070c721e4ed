// Lieutenant Zudir, a bush of flowers on a ring that a rider turns. He never leaves his place. Each
// of his three volleys has flowers of its own, which close to buds before they fire.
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
    void DrawBreath();  // told by the mouth's clip

    // Calls of the room's master.
    void ZudirBossSyncMove(Vector3 direction, float speed, Vector3 target);
    void SyncPlantBossAttacks(const Values& muzzles);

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
    Muzzles FiveBulletsSpawnPos;   // three: the names count otherwise
    Muzzles SevenBulletsSpawnPos;  // five
    Ref<SceneObject> SpawnPosForRandomBullets;
    int NumberOfRandomBullets = 9;
    float TimeToShoot = 0.6f;  // seconds that the buds can be seen

    float _left = 0;  // of that time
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
