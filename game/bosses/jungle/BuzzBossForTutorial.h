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
    void MarkWay(Vector3 place) const;  // of a rocket that will leave there

    Template<DestroyedBosses> DestroyedVersion;
    Template<> RocketSign;
    Muzzles SpawnPositions;                 // of a volley
    Ref<SceneObject> SpawnPos;              // of rockets
    float TimeForMoveAttackBullets = 0.7f;  // seconds between two of them

    Vector3 _destination;
    bool _goLeft = false, _slowAttack = false;
    float _moveAttackTimer = 0;
    SoundLoop rotor;
};

// His copy in films, whose rotors turn in pauses too.
class BuzzBossTutorialCinematic : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> Propeler1, Propeler2;
    float PropelerRotateSpeed = 1100;  // degrees a second
};
