// Private Choppy, the first boss a player meets: sweeps from side to side above the far end, and
// fires at whoever stands below.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class DestroyedBosses;

class BuzzBossForTutorial : public NonMatrixMovingEnemies {
public:
    bool AtPosition = false;  // has arrived

    // The corners of where he flies, before his first frame; else those of the arena.
    void SetStartEndPositin(Vector3 start, Vector3 end);

    // Told by his tree. StartMove sends him to the other side.
    void SetDestinationForAttackPosition(Vector3 destination);
    void StartMovingToAttackposition() { _goToAttackPos = true; }
    void StopMovingToAttackPosition() { _goToAttackPos = false; }
    void StartSlowAttack() { _slowAttack = true; }  // there too, with rockets on the way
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
    bool FlyTo(Vector3 place, float haste);
    bool SweepToOtherSide(float haste);
    void FireOnTheWay();
    Routine Fire(Vector3 place, bool isRocket);
    void MarkWay(Vector3 place);  // of a rocket that will leave there

    Template<DestroyedBosses> DestroyedVersion;
    Template<Projectile> BuzzBossTutorialBullet, BuzzBossTutorialRocketBullet;
    Template<class DangerSign> RocketSign;
    Muzzles SpawnPositions;                 // of a volley
    Ref<SceneObject> SpawnPos;              // of rockets
    float TimeForMoveAttackBullets = 0.3f;  // seconds from one of them to the sign of the next
    Ref<SceneObject> PropellerUpOne, PropellerSideTwo;
    float PropelerRotateSpeed = 1100;  // degrees a second

    Vector3 _startMatrixPos, _endMatrixPos;
    Vector3 _leftPosition, _rightPosition, _attackPos;
    bool _goLeft = false, _slowAttack = false, _goToAttackPos = false;
    float _moveAttackTimer = 0;  // until the next rocket
};

// His copy in films, whose rotors turn in pauses too.
class BuzzBossTutorialCinematic : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> Propeler1, Propeler2;
    float PropelerRotateSpeed = 1100;  // degrees a second
};
