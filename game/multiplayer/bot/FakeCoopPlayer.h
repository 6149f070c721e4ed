// The bot partner, which stands in when nobody joins a run for two. It fights, dodges, falls,
// gets up and helps up, chooses skills and walks to the exit. FakeCoopBrain decides; the states of
// its decision animator carry out.
#pragma once

#include "engine/Math.h"
#include "engine/ObjectMap.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/bot/EnemyThreatInfo.h"

class Agent;
class Animator;
class FakeCoopBrain;
class SpecialAttacks;

class FakeCoopPlayer : public PlayerBehavior {
public:
    static inline Ref<FakeCoopPlayer> Instance;

    Ref<Animator> BehaviourControler;   // its decisions: "Idle", "Move", "Attack", "Death"
    float ResistanceDanageTime = 0.5f;  // seconds without harm after a hit
    float CheckThreatTime = 0.35f;      // seconds between two steps aside
    int NumberOfLifes = 2;              // each time somebody gets up takes one, the player too
    Ref<SpecialAttacks> SpecialAttack;
    bool TestingThreat = false;  // never dodges

    int IndexInList = 0;  // in ResourcesManager::FakeCoopPlayers
    Ref<FakeCoopBrain> Brain;
    Ref<Animator> AnimationControler;  // the figure's
    Ref<::Agent> Agent;
    Ref<SceneObject> ClossestEnemy;
    EnemyVisibility ClossestEnemyVisibility = EnemyVisibility::NoEnemy;
    Vector3 DestinationToMove;
    ObjectMap<SceneObject, ThreatForFakeCoop> DictionaryOfThreats;  // by what carries the danger

    bool FakeCoopPlayerDied = false;
    bool Reviving = false;        // gets up soon
    bool RevivingPlayer = false;  // helps the player up soon
    bool LevelingUp = false;      // may choose a skill
    bool BulletDetector = false;  // on the way to the exit it watches for late shots

    void Move() override {}  // its agent does
    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    void UpdateAttackSpeed() override;

    // An attack has begun. `key` names its record; `target` is whom it is aimed at, if anybody.
    void AddThreatToDictionary(SceneObject* danger, const char* key, SceneObject* target,
                               Vector3 pointOfImpact);
    void SetHPAndDamage();  // about as strong as the hero
    void ReviveCoopFakePlayer();
    bool CanHelp() const;         // the player up, and does not do so yet
    void SelectSkill(int count);  // so many for itself

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    bool OnRootMotion(const Vector3&) override { return true; }  // its agent moves it
    void OnTriggerEnter(Collider* other) override;

private:
    void Act();
    void Fall();
    void DodgeBullet();
    bool SeesBulletComing() const;
    void GetUp();
    void HelpPlayerUp();
    void ChooseSkill();

    ::GamePause _pauseState = ::GamePause::NO;
    // Seconds left.
    float _timeBetweenEachBullet = 0;
    float _currentResistentTime = 0;
    float _timeToRevive = 0;  // itself or the player
    float _timeToSelectSkill = 0;
    float _dodgeEndStateBulletsTime = 0;

    Vector3 _nextLvlDestination;  // where it goes on to after the dodge
};
