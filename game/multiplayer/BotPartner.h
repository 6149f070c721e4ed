// Stands in when nobody joins a co-op run. This base class covers what all such bots share: they
// shoot, take hits, go down, get up, revive the player and choose skills. Movement is up to each
// kind.
#pragma once

#include "engine/Math.h"
#include "game/Enumerations.h"
#include "game/combat/PlayerBehavior.h"

class Agent;
class Animator;
class SpecialAttacks;

class BotPartner : public PlayerBehavior {
public:
    static inline Ref<BotPartner> Instance;

    float ResistanceDanageTime = 0.5f;  // seconds of invulnerability after a hit
    int NumberOfLifes = 2;              // each revival costs one, the player's too
    Ref<SpecialAttacks> SpecialAttack;

    Ref<Animator> AnimationControler;
    Ref<::Agent> Agent;
    Ref<SceneObject> ClossestEnemy;
    EnemyVisibility ClossestEnemyVisibility = EnemyVisibility::NoEnemy;
    Vector3 DestinationToMove;

    bool FakeCoopPlayerDied = false;
    bool Reviving = false;        // is about to get up
    bool RevivingPlayer = false;  // is about to revive the player
    bool LevelingUp = false;      // may choose a skill

    void Move() override {}  // its agent moves it
    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    void UpdateAttackSpeed() override;

    void SetHPAndDamage();  // makes it about as strong as the hero
    void ReviveCoopFakePlayer();
    bool CanHelp() const;         // can revive the player, and isn't already about to
    void SelectSkill(int count);  // picks that many for itself

    static bool HasEnemies();
    virtual void FindClosestEnemy();
    void LookAtEnemy();

    bool CanAct() const;          // is up, and the stage is running
    bool GoTo(Vector3 position);  // false if there is no walkable ground nearby

    // Called as the run progresses.
    virtual void OnStageStart();
    virtual void OnLevelParametersInitialize() {}  // the level's enemies are registered
    virtual void OnStageEnd();
    virtual void CanTapLevelUp() {}  // the older level-up screen's cards have stopped moving

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3&) override { return true; }  // its agent moves it
    void OnTriggerEnter(Collider* other) override;

    virtual void Act() {}          // called every frame in which the bot can act
    virtual void BeginMoving() {}  // starts towards its destination
    virtual void Rest() {}         // stops, with nothing left to do
    virtual void OnPauseChanged(bool) {}
    virtual void OnDowned() {}
    virtual void OnRevived() {}

private:
    void Fall();
    void AskForHelp();
    void StandUp();
    void RevivePlayer();
    void ChooseSkill();
    Routine Leave();
    Routine WaitUntilPlayerIsReady();

    RoutineHandle leaving;
    bool _wasPaused = false;
    bool NeedRevive = false;  // the player has been asked to pay for its revival
    // Seconds left.
    float _timeBetweenEachBullet = 0;
    float _currentResistentTime = 0;
    float _deathAnimTime = 0;  // until it asks for help
    float _timeToRevive = 0;   // until it gets up, or revives the player
    float _timeToSelectSkill = 0;
};
