// Base of every enemy, boss, crate and obstacle that can be fought. Its behaviour tree raises the
// flags for moving and attacking; while they are up, the derived class moves and attacks in each
// frame.
//   EnemyBehavior.cpp  its life, from the level's intro on
//   EnemyHits.cpp      being pushed back and aside, and the fire of dying bosses
//   EnemyTargets.cpp   whom it goes for
//   EnemyDeath.cpp     its end, and what it leaves
#pragma once

#include "engine/Math.h"
#include "game/Enumerations.h"
#include "game/combat/CharacterBehavior.h"

class Animator;
class Body;
class Collider;
class Crosshair;
class EnemyHealthUI;
class EnemyParameters;

class EnemyBehavior : public CharacterBehavior {
public:
    Ref<class BehaviourTree> BehaviourTree;
    float KnockbackEdgeOffset = 0.5f;  // from the arena's border
    bool HasKnockback = true;
    bool IsFlying = false;
    bool IsHidden = false;  // under ground: nobody aims at it
    bool WillDropHeal = false;
    // Of its animator: true while one sees it move, and while it attacks.
    std::string MoveParameter, AttackParameter;
    bool HasDeathAnimation = false;
    std::string DeathSound;    // of that animation
    int DeathTypes = 0;        // it is the clip "Death", or one of so many, chosen by "DeathType"
    bool IsDead = false;       // its death plays
    bool IsEnemyMain = false;  // counts in the plane mode's waves
    bool StartMoving = false;
    bool StartAttacking = false;

    EnemyParameters* Stats() const;

    virtual void SetFire();
    virtual void InstantiateHealthBar();
    virtual void DoOnDeath();
    virtual void PlayDeathAnimation();
    virtual void DieAnimation();  // the end of that animation calls it
    virtual void StartMove() { StartMoving = true; }
    virtual void StopMove() { StartMoving = false; }
    virtual void StartAttack() { StartAttacking = true; }
    virtual void StopAttack() { StartAttacking = false; }
    void Move() override {}
    void Attack() override {}
    // An attack that the room's master made, shown on the other clients.
    virtual void AttackMultiplayer(Vector3, float, bool) {}

    bool IsFrozen() const;
    // By frost or a pause: then its clips, its agent and its tree's tasks stand still, and it
    // neither moves nor attacks.
    bool IsHeld() const;
    Routine WhileAble(float seconds);  // a wait that stands still while it is held
    // How far it gets by itself in this frame: not while it is pushed back or stunned.
    float StepLength() const;
    void Die();  // once
    void MoveAndAttack();
    SceneObject* FindClosestPlayer();
    SceneObject* FindClosestVisiblePlayer();  // else the closest one behind cover
    SceneObject* FindClosestOnlyVisiblePlayer();
    SceneObject* GetClossestPlayer() const { return _clossestPlayer.Get(); }
    // Away from who has hit it, or else from the hero.
    void Knockback(const CharacterBehavior* by = nullptr);
    void SetEnemyHealthUI(Ref<EnemyHealthUI> enemyHealthUI) { _enemyHealthUI = enemyHealthUI; }
    void TurnOnHealingSign();
    void CalculateHealDropChance();
    void DropHeal();
    void CheckBehaviourTreeOwnership();
    Body* GetBody() const { return body.Get(); }
    EnemyHealthUI* HealthBar() const { return _enemyHealthUI.Get(); }

    // Calls of the other clients.
    void SyncEnemyBullet(Vector3 destination, float angle, bool fireSide);
    void DoOnDeathRemote();
    void SyncHealDropChance(bool willDrop);
    void JoinRemote();  // a newborn

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool IsOwner() const;  // this client decides what it does
    // It does so from now on, as the other player has left: ends what that one's game had begun.
    virtual void TakeOver();
    virtual bool IsMoving() const { return StartMoving; }
    void ShowMoving(bool isMoving);
    // Other enemies come out of it when it dies. Only the client that runs it makes them, so its
    // copy waits for them: else the stage would end there.
    virtual bool LeavesOthers() const { return false; }
    // A call of its own that tells both clients when it begins and ends to move.
    virtual const char* MoveCall() const { return nullptr; }
    void KeepApart();  // from the others, for who moves without an agent

    Ref<SceneObject> _clossestPlayer;
    Ref<Animator> animator;
    float _speed = 0;  // as created

private:
    void ShowWhatItDoes();
    void Hold();
    void OnCinematicSceneEnded();
    void WatchPause();
    Routine ResetBehaveourTree();
    Routine BePushed(Vector3 from);
    bool IsBlocked(Vector3 place) const;
    Vector3 KeepInArena(Vector3 place) const;
    SceneObject* Nearest(const std::vector<SceneObject*>& players) const;
    void SortByVisibility(bool withTutorialPartner);
    void LeaveCoins();
    void DropHearts();

    Ref<Body> body;
    std::vector<SceneObject*> _visiblePlayers, _invisiblePlayers;
    RoutineHandle _knockbackCoroutine;
    bool _notCinematicScene = true;  // else it waits for the intro's end
    float _healDropChance = std::numeric_limits<float>::max();
    bool hasFlight = false;  // the level begins with a flight of the camera
    bool _doOnDeathExecutedFlag = false;
    bool isReported = false;  // as dead, to the client that runs it
    bool wasMoving = false;
    bool _wasPaused = false;
    bool wasOwner = false;
    std::vector<Ref<Collider>> _colliders;
    Ref<Crosshair> _crosshair;
    bool _modificatorsActivated = false;
    Ref<EnemyHealthUI> _enemyHealthUI;
    std::string _originalTag;
};
