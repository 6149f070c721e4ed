// Base of every enemy, boss, crate and obstacle that can be fought. Its behaviour tree sets the
// flags for moving and attacking; while they are set, the derived class moves and attacks every
// frame.
//   EnemyBehavior.cpp  life cycle, starting with the level's intro
//   EnemyHits.cpp      knockback, keeping apart, and the fire on dying bosses
//   EnemyTargets.cpp   target selection
//   EnemyDeath.cpp     death and drops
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
    float KnockbackEdgeOffset = 0.5f;  // minimum distance to the arena's edge
    bool HasKnockback = true;
    bool IsFlying = false;
    bool IsHidden = false;  // can't be targeted, for example while underground
    bool WillDropHeal = false;
    // Animator parameters: true while it visibly moves, and while it attacks.
    std::string MoveParameter, AttackParameter;
    bool HasDeathAnimation = false;
    std::string DeathSound;    // played with the death animation
    int DeathTypes = 0;        // number of clips that "DeathType" picks from; 0: just "Death"
    bool IsDead = false;       // the death animation is playing
    bool IsEnemyMain = false;  // counts towards the plane mode's waves
    bool StartMoving = false;
    bool StartAttacking = false;

    EnemyParameters* Stats() const;

    virtual void SetFire();
    virtual void InstantiateHealthBar();
    virtual void DoOnDeath();
    virtual void PlayDeathAnimation();
    virtual void DieAnimation();  // called at the end of the death animation
    virtual void StartMove() { StartMoving = true; }
    virtual void StopMove() { StartMoving = false; }
    virtual void StartAttack() { StartAttacking = true; }
    virtual void StopAttack() { StartAttacking = false; }
    void Move() override {}
    void Attack() override {}
    // Replays the host's attack on the other clients.
    virtual void AttackMultiplayer(Vector3, float, bool) {}

    bool IsFrozen() const;
    // True while frozen or paused: its animations, agent and behaviour tree stop, and it neither
    // moves nor attacks.
    bool IsHeld() const;
    Routine ActiveSeconds(float seconds);  // a wait that doesn't count down while held
    // Returns how far it can move this frame; 0 while knocked back or stunned.
    float StepLength() const;
    void Die();  // only the first call has an effect
    void MoveAndAttack();
    SceneObject* FindClosestPlayer();
    SceneObject* FindClosestVisiblePlayer();  // or the closest one behind cover if none is visible
    SceneObject* FindClosestOnlyVisiblePlayer();
    SceneObject* GetClossestPlayer() const { return _clossestPlayer.Get(); }
    // Pushes it away from its attacker, or from the hero if none is given.
    void Knockback(const CharacterBehavior* by = nullptr);
    void SetEnemyHealthUI(Ref<EnemyHealthUI> enemyHealthUI) { _enemyHealthUI = enemyHealthUI; }
    void TurnOnHealingSign();
    void CalculateHealDropChance();
    void DropHeal();
    void CheckBehaviourTreeOwnership();
    Body* GetBody() const { return body.Get(); }
    EnemyHealthUI* HealthBar() const { return _enemyHealthUI.Get(); }

    // Remote calls.
    void SyncEnemyBullet(Vector3 destination, float angle, bool fireSide);
    void DoOnDeathRemote();
    void SyncHealDropChance(bool willDrop);
    void JoinRemote();  // for newly spawned enemies

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool IsOwner() const;  // this client controls it
    // Called when this client takes control because the other player has left. Ends what the other
    // client had started.
    virtual void TakeOver();
    virtual bool IsMoving() const { return StartMoving; }
    void ShowMoving(bool isMoving);
    // True if it spawns other enemies when it dies. Only the controlling client spawns them, so the
    // other client's copy has to wait for them: otherwise the stage would end there.
    virtual bool SpawnsOnDeath() const { return false; }
    // The remote call that tells both clients when it starts and stops moving.
    virtual const char* MoveCall() const { return nullptr; }
    void KeepApart();  // from other enemies, for those that move without an agent

    Ref<SceneObject> _clossestPlayer;
    Ref<Animator> animator;
    float _speed = 0;  // initial movement speed

private:
    void UpdateAnimator();
    void WaitForIntro();
    void OnCinematicSceneEnded();
    void WatchPause();
    Routine ResetBehaveourTree();
    Routine ApplyKnockback(Vector3 from);
    bool IsBlocked(Vector3 place) const;
    Vector3 KeepInArena(Vector3 place) const;
    SceneObject* Nearest(const std::vector<SceneObject*>& players) const;
    void SortByVisibility(bool withTutorialPartner);
    void DropCoins();
    void DropHearts();

    Ref<Body> body;
    std::vector<SceneObject*> _visiblePlayers, _invisiblePlayers;
    RoutineHandle _knockbackCoroutine;
    bool _notCinematicScene = true;  // false while it waits for the intro to end
    float _healDropChance = std::numeric_limits<float>::max();
    bool hasCameraFlight = false;  // the level starts with a camera flight
    bool _doOnDeathExecutedFlag = false;
    bool isReported = false;  // its death has been reported to the controlling client
    bool wasMoving = false;
    bool _wasPaused = false;
    bool wasOwner = false;
    std::vector<Ref<Collider>> _colliders;
    Ref<Crosshair> _crosshair;
    bool _modificatorsActivated = false;
    Ref<EnemyHealthUI> _enemyHealthUI;
    std::string _originalTag;
};
