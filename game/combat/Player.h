// The local hero. While the stick is pushed it runs; as soon as the stick is released it stands,
// turns to the closest enemy that it sees, and fires.
//   Player.cpp      its creation, each frame's decision, walking
//   PlayerAim.cpp   whom it fights, and its shots
//   PlayerHits.cpp  what hurts it, spikes, its death
//   PlayerWalks.cpp walks and poses that the level asks for
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/combat/PlayerBehavior.h"

class Agent;
class Animator;
class EnemyBehavior;
class Indicator;
class Joystick;
class SpecialAttacks;

class Player : public PlayerBehavior {
public:
    static inline Ref<Player> Instance;
    // Neither holds while there is no hero.
    static bool IsUp() { return Instance && !Instance->PlayerDied; }
    static bool IsDown() { return Instance && Instance->PlayerDied; }

    Ref<SceneObject> DizCharacter, GirlCharacter;  // the two figures; one of them is active
    float ResistanceTime = 0.5f;                   // seconds without harm after a hit
    float XP = 0;                                  // of this run
    Ref<SceneObject> ClossestEnemy;                // whom it fights
    int CollisionDamageResistance = 0;             // taken off every touch of an enemy
    int LevelUpHeal = 0;
    bool CollisionResistance = false;  // was touched: the next touches do not count
    Ref<SceneObject> AimTarget;        // faces the target at once, the body a few frames later
    float CollisionResistanceTimer = 1;
    bool PlayerDied = false;
    float CrosshairWaitTime = 0.1f;
    Ref<class Animator> Animator;
    float WaitTime = 0.3f;                 // seconds after a level's load before it fires
    Vector3 EndAutoMove;                   // where the walk that the level asked for ends
    bool TriggerAutoMoveCollider = false;  // it has entered the exit: the stick has no say any more
    Ref<Agent> NavMesh;
    bool IsInSpikeTrigger = false;
    int NumberOfSpikesInTrigger = 0;
    bool AddSpikeDamage = false;
    int SpikeDamage = 0;  // of the field entered last
    Ref<SceneObject> WallDetector;
    bool DizOn = true;
    Ref<SpecialAttacks> SpecialAttack, SpecialShockwaveAttack, SpecialShootAttack;
    bool IsCinematicScene = false;
    Template<> PortalWanishEffect;
    bool WanishingTriggered = false;
    bool BuildingTower = false;

    void Move() override;
    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    void UpdateAttackSpeed() override;
    void TellPartnerOfWeapon() const;  // how fast it shoots, and its sound

    void ChooseTarget();
    void FindClosestEnemy();
    void TakeTarget(SceneObject* target, EnemyBehavior* enemy = nullptr);

    void SetWaitTime();  // a new level has begun
    void StartAutoMove(Vector3 endAutoMove, bool isFromLevelUp);
    void StopAutoMove();
    void PlayerWanishing(bool wanish, Vector3 effectPosition);  // into a portal, and back
    void SetSize(float size);  // 1 as he is made; in a portal he takes it later
    void StopAnimMove();
    void ResetMove();
    void ResetCurrentResistanceTime() { _currentResistance = ResistanceTime; }
    void FallDown();
    void StandUpIfAlive();
    void DoOnDeath();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3& step) override;
    void OnTriggerEnter(Collider* other) override;
    void OnTriggerStay(Collider* other) override;
    void OnTriggerExit(Collider* other) override;

private:
    void ApplyRunStart();
    void ReadStick();
    void ShowBuilding(bool isSteering);
    void StayInArena();
    void WalkToEnd();
    void Decide();

    Routine ChangeCrosshair();
    void LookAtEnemy();
    void KeepMuzzleOffWalls();
    void Shoot();
    void TellPartnerOfShots(bool isShooting);

    void Trample(const SceneObject& enemy) const;
    void StepOnSpikes();
    void TakeSpikeHit();

    bool _autoMove = false;     // walks where the level wants
    bool _alreadyMove = false;  // such a walk outlives a pause
    bool _moveStarted = false;
    bool _unlockedSecondaryAttack = false;
    Ref<SceneObject> _weaponContainer;
    float _timeBetweenEachBullet = 0, _timeBetweenEachBulletReset = 0;
    float _horizontalAxis = 0, _verticalAxis = 0;
    float _collisionResistanceTimerReset = 0;
    bool _setShootRpcSent = false;
    Ref<Indicator> _indicator;
    RoutineHandle crosshairChangeCoroutine;
    Ref<EnemyBehavior> _closestEnemyBehavior;
    float _waitTimeForDecreasing = 0;
    Vector3 _startSpawnLocalPosition;
    float _currentResistance = 0;
    bool _hasCrateModificator = false;
    Vector3 _prevScale = Vector3::One();
    bool _buildTowerAnimDoOnce = false, _buildTowerAnimWhenRunningResetOnce = false;
    Ref<Joystick> _joystick;
};
