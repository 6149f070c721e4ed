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
    bool SkillSelected = false;   // has chosen
    bool BulletDetector = false;  // on the way to the exit it watches for late shots

    void AddThreatToDictionary(SceneObject*, const char*, SceneObject*, Vector3) {}
    void SetHPAndDamage() {}
    void ReviveCoopFakePlayer() {}
    void SelectSkill(int) {}  // so many for itself
};
