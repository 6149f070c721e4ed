// Stands in where nobody joins a run for two. This is what all kinds of such bots share: they
// shoot, are hit, fall, get up and help up, and choose skills. Where they go is up to each kind.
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

    float ResistanceDanageTime = 0.5f;  // seconds without harm after a hit
    int NumberOfLifes = 2;              // each time somebody gets up takes one, the player too
    Ref<SpecialAttacks> SpecialAttack;

    Ref<Animator> AnimationControler;  // the figure's
    Ref<::Agent> Agent;
    Ref<SceneObject> ClossestEnemy;
    EnemyVisibility ClossestEnemyVisibility = EnemyVisibility::NoEnemy;
    Vector3 DestinationToMove;

    bool FakeCoopPlayerDied = false;
    bool Reviving = false;        // gets up soon
    bool RevivingPlayer = false;  // helps the player up soon
    bool LevelingUp = false;      // may choose a skill

    void Move() override {}  // its agent does
    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    void UpdateAttackSpeed() override;

    void SetHPAndDamage();  // about as strong as the hero
    void ReviveCoopFakePlayer();
    bool CanHelp() const;         // the player up, and does not do so yet
    void SelectSkill(int count);  // so many for itself

    static bool HasEnemies();  // somebody is left to fight
    virtual void FindClosestEnemy();
    void LookAtEnemy();

    bool IsFree() const;       // to do something
    bool GoTo(Vector3 place);  // false when nobody can stand near there

    // What the run tells.
    virtual void OnStageStart();
    virtual void OnLevelParametersInitialize() {}  // somebody is there to fight
    virtual void OnStageEnd();
    virtual void CanTapLevelUp() {}  // the cards of the older screen stand still

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3&) override { return true; }  // its agent moves it
    void OnTriggerEnter(Collider* other) override;

    virtual void Act() {}     // in each frame in which it can
    virtual void SetOut() {}  // for its destination
    virtual void Rest() {}    // there is nothing more to do
    virtual void OnPauseChanged(bool) {}
    virtual void OnFallen() {}
    virtual void OnGotUp() {}

private:
    void Fall();
    void AskForHelp();
    void GetUp();
    void HelpPlayerUp();
    void ChooseSkill();
    Routine Leave();
    Routine UntilPlayerIsReady();

    RoutineHandle leaving;
    bool _wasPaused = false;
    bool NeedRevive = false;  // the player has been asked to pay for it
    // Seconds left.
    float _timeBetweenEachBullet = 0;
    float _currentResistentTime = 0;
    float _deathAnimTime = 0;  // on the ground
    float _timeToRevive = 0;   // itself or the player
    float _timeToSelectSkill = 0;
};
