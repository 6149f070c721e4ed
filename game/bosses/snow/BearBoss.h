// Vore: a bear with a pickaxe and a belt full of dynamite. He throws sticks of it all over the
// place, and his pickaxe, which comes back to him. He lays ice traps, and he spins after a player
// from wall to wall.
#pragma once

#include "engine/Template.h"
#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"

class BearPickaxe;
class BearBossTnt;
class BearBossTrap;

class BearBoss : public NonMatrixMovingEnemies {
public:
    BearBossAttackTypes AttackType = BearBossAttackTypes::FollowAttack;
    bool AttackFinished = false;  // an attack clip has ended
    int NumOfTraps = 0;           // currently in the arena

    bool HasPickaxe() const { return !thrownPickaxe; }
    void GoTo(Vector3 place, float timesFaster = 1);
    bool HasArrived() const;
    void GoToTrapPos();
    Vector3 DirectionForTraps() const;      // which way he faces while laying them
    void StartFollow(SceneObject& target);  // spins as soon as he has wound up
    void StopFollow();

    void Move() override;
    void Attack() override;
    void DieAnimation() override;

    // Called by animation events.
    void TntAttackStartAnim();
    void PickaxeAttackAnimStart();
    void TrapAttackStartAnim();
    void AttackStopAnim() { AttackFinished = true; }
    void FollowStartAnim() { CanStartFollow = true; }
    void MoveSoundEvent();

    // Remote calls from the master client.
    void SyncVoreSoudns(int attack);  // plays the attack's clip and sound
    void SyncVoreBossTNTAttack(Vector3 place, float fuse);
    void SyncVoreTrap(Vector3 place);

protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    void Spin();
    bool TurnBack();
    void AimAt(const SceneObject& target);
    Routine SpawnTraps();

    Template<::BearBossTnt> BearBossTnt;
    Template<::BearPickaxe> BearPickaxe;
    Template<BearBossTrap> BearTrap;
    Template<> VizuPortal;
    Ref<SceneObject> TntSpawnPos, PickaxeSpawnPos;
    Ref<SceneObject> Pickaxe;  // in his hand, unless thrown
    int MaxTntNum = 5;
    float TntDist = 2;                   // between two sticks
    float MinTimer = 1, MaxTimer = 1.6;  // of their fuses, in seconds
    float FrozeDuration = 3;             // seconds for which a trap freezes
    int FrozeTicks = 3;
    float DelayForTraps = 0.5f;  // seconds between two traps
    float SpeedToTrapPos = 2;    // times faster than he walks
    float RotationSpeed = 300;   // degrees a second
    float RayDistance = 1.4f;    // distance from a wall at which he turns
    float WayPast = 2.5f;        // how far he overshoots a player who stands still

    Vector3 _newPosition;
    float speedFactor = 1;
    Vector3 _farTrapPos;
    bool _isHorizontal = false;  // the last traps lay from side to side
    Ref<::BearPickaxe> thrownPickaxe;
    Ref<SceneObject> _targetToFollow;
    Vector3 _dirToFollow, _lastFollowingTargetPos;
    bool CanStartFollow = false;
    float timeSinceTurn = 0;  // seconds
};
