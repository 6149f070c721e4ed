// Private Choppy, the first boss a player meets: sweeps from side to side above the far end of the
// arena, and fires at players below.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class DestroyedBosses;

class BuzzBossForTutorial : public NonMatrixMovingEnemies {
public:
    bool AtPosition = false;  // has arrived

    // Sets the corners of his flight area. Call before his first frame, or he uses the arena's.
    void SetStartEndPositin(Vector3 start, Vector3 end);

    // Called by his behaviour tree. StartMove sends him to the other side.
    void SetDestinationForAttackPosition(Vector3 destination);
    void StartMovingToAttackposition() { _goToAttackPos = true; }
    void StopMovingToAttackPosition() { _goToAttackPos = false; }
    void StartSlowAttack() { _slowAttack = true; }  // flies to the other side, firing rockets
    void StopSlowAttack() { _slowAttack = false; }

    void Move() override;
    void Attack() override;
    void AttackMultiplayer(Vector3 place, float, bool isRocket) override;
    void DoOnDeath() override;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool FlyTo(Vector3 place, float speedFactor);
    bool SweepToOtherSide(float speedFactor);
    void FireInFlight();
    Routine Fire(Vector3 place, bool isRocket);
    void MarkPath(Vector3 place);  // of a rocket that is about to start there

    Template<DestroyedBosses> DestroyedVersion;
    Template<Projectile> BuzzBossTutorialBullet, BuzzBossTutorialRocketBullet;
    Template<class DangerSign> RocketSign;
    Muzzles SpawnPositions;                 // for volleys
    Ref<SceneObject> SpawnPos;              // for rockets
    float TimeForMoveAttackBullets = 0.3f;  // seconds from one rocket to the next one's warning
    Ref<SceneObject> PropellerUpOne, PropellerSideTwo;
    float PropelerRotateSpeed = 1100;  // degrees a second

    Vector3 _startMatrixPos, _endMatrixPos;
    Vector3 _leftPosition, _rightPosition, _attackPos;
    bool _goLeft = false, _slowAttack = false, _goToAttackPos = false;
    float _moveAttackTimer = 0;  // until the next rocket
};

// His double in cutscenes, whose rotors keep turning in pauses.
class BuzzBossTutorialCinematic : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> Propeler1, Propeler2;
    float PropelerRotateSpeed = 1100;  // degrees a second
};
