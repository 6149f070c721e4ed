// Vore: a bear with a pickaxe and a belt full of dynamite. He throws sticks of it all about, and
// his pickaxe, which comes back to him. He lays traps of ice, and he spins after somebody from wall
// to wall.
#pragma once

#include "game/Enumerations.h"
#include "game/combat/MatrixMovingEnemies.h"

class BearPickaxe;
class BearBossTnt;
class BearBossTrap;

class BearBoss : public NonMatrixMovingEnemies {
public:
    BearBossAttackTypes AttackType = BearBossAttackTypes::FollowAttack;
    bool AttackFinished = false;  // a clip is over
    int NumOfTraps = 0;           // that lie there

    bool HasPickaxe() const { return !thrown; }
    void GoTo(Vector3 place, float timesFaster = 1);
    bool IsThere() const;
    void GoToTrapPos();
    Vector3 DirectionForTraps() const;      // in which he looks while he lays them
    void StartFollow(SceneObject& target);  // spins as soon as he has wound up
    void StopFollow();

    void Move() override;
    void Attack() override;
    void DieAnimation() override;

    // The clips'
    void TntAttackStartAnim();
    void PickaxeAttackAnimStart();
    void TrapAttackStartAnim();
    void AttackStopAnim() { AttackFinished = true; }
    void FollowStartAnim() { CanStartFollow = true; }
    void MoveSoundEvent();

    // Calls of the room's master.
    void SyncVoreSoudns(int attack);  // its gesture and what one hears of it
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
    Ref<SceneObject> Pickaxe;  // in his hand, unless it flies
    int MaxTntNum = 5;
    float TntDist = 2;                   // between two sticks
    float MinTimer = 1, MaxTimer = 1.6;  // of their fuses, in seconds
    float FrozeDuration = 3;             // by a trap, in seconds
    int FrozeTicks = 3;
    float DelayForTraps = 0.5f;  // seconds between two
    float SpeedToTrapPos = 2;    // times faster than he walks
    float RotationSpeed = 300;   // degrees a second
    float RayDistance = 1.4f;    // from a wall, where he turns
    float WayPast = 2.5f;        // somebody who stays there, before he turns back

    Vector3 _newPosition;
    float haste = 1;
    Vector3 _farTrapPos;
    bool _isHorizontal = false;  // the last traps lay from side to side
    Ref<::BearPickaxe> thrown;
    Ref<SceneObject> _targetToFollow;
    Vector3 _dirToFollow, _lastFollowingTargetPos;
    bool CanStartFollow = false;
    float sinceTurn = 0;  // seconds
};
