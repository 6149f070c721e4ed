// The local hero. He runs while the stick is pushed; when it is released, he stops, turns to the
// closest visible enemy and fires.
//   Player.cpp      creation, the decision made every frame, running
//   PlayerAim.cpp   targeting and shooting
//   PlayerHits.cpp  damage taken, spikes, death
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
    // Both return false if there is no hero.
    static bool IsUp() { return Instance && !Instance->PlayerDied; }
    static bool IsDown() { return Instance && Instance->PlayerDied; }

    Ref<SceneObject> DizCharacter, GirlCharacter;  // the two models; one of them is active
    float ResistanceTime = 0.5f;                   // seconds of invulnerability after a hit
    float XP = 0;                                  // of this run
    Ref<SceneObject> ClossestEnemy;                // the current target
    int CollisionDamageResistance = 0;             // subtracted from contact damage
    int LevelUpHeal = 0;
    bool CollisionResistance = false;  // was touched; further contact is ignored for now
    Ref<SceneObject> AimTarget;        // turns to the target at once; the body takes a few frames
    float CollisionResistanceTimer = 1;
    bool PlayerDied = false;
    float CrosshairWaitTime = 0.1f;
    Ref<class Animator> Animator;
    float WaitTime = 0.3f;                 // seconds after a level loads before he fires
    Vector3 EndAutoMove;                   // destination of the automatic walk
    bool TriggerAutoMoveCollider = false;  // he has entered the exit and ignores the stick
    Ref<Agent> NavMesh;
    bool IsInSpikeTrigger = false;
    int NumberOfSpikesInTrigger = 0;
    bool AddSpikeDamage = false;
    int SpikeDamage = 0;  // of the spikes entered last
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
    void SendWeaponToPartner() const;  // attack speed and sound

    void ChooseTarget();
    void FindClosestEnemy();
    void TakeTarget(SceneObject* target, EnemyBehavior* enemy = nullptr);

    void SetWaitTime();  // call when a new level starts
    void StartAutoMove(Vector3 endAutoMove, bool isFromLevelUp);
    void ContinueAutoMove();  // once a screen that has interrupted his way out is closed
    void StopAutoMove();
    void PlayerWanishing(bool wanish, Vector3 effectPosition);  // into a portal, or back
    void SetSize(float size);  // 1 is his normal size; inside a portal it is applied later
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
    void ApplyRunBonuses();
    void ReadStick();
    void UpdateBuildPose(bool isSteering);
    void StayInArena();
    void WalkToEnd();
    void MoveOrAttack();

    Routine ChangeCrosshair();
    void LookAtEnemy();
    void KeepMuzzleOffWalls();
    void SendShotsToPartner(bool isShooting);

    void Trample(const SceneObject& enemy) const;
    void UpdateSpikeDamage();
    void TakeSpikeHit();

    bool _autoMove = false;     // walking to EndAutoMove by himself
    bool _alreadyMove = false;  // keeps the run animation on through a pause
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
    bool _isHammering = false;
    Ref<Joystick> _joystick;
};
