// Private Choppy, the first boss a player meets: sweeps from side to side above the far end, and
// fires at whoever stands below.
#pragma once

#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/MatrixMovingEnemies.h"
#include "game/services/SoundLoop.h"

class DestroyedBosses;

class BuzzBossForTutorial : public NonMatrixMovingEnemies {
public:
    void SweepToOtherSide(bool isSlow);  // slowly, with rockets on the way
    void FlyOver(float x);
    bool IsThere() const;

    void StopMove() override;
    void Move() override;
    void Attack() override;
    void AttackMultiplayer(Vector3 place, float, bool isRocket) override;
    void DoOnDeath() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void FlyTo(float x);
    Routine Fire(Vector3 place, bool isRocket);

    Template<DestroyedBosses> DestroyedVersion;
    Muzzles SpawnPositions;                 // of a volley
    Ref<SceneObject> SpawnPos;              // of rockets
    float TimeForMoveAttackBullets = 0.7f;  // seconds between two of them

    Vector3 _destination;
    bool _goLeft = false, _slowAttack = false;
    float _moveAttackTimer = 0;
    SoundLoop rotor;
};
