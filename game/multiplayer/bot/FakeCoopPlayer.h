// The bot partner, which stands in when nobody joins a run for two. FakeCoopBrain decides what it
// does; the states of its decision animator carry out.
#pragma once

#include "engine/ObjectMap.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/bot/EnemyThreatInfo.h"

class Escorted;
class FakeCoopBrain;

class FakeCoopPlayer : public BotPartner {
public:
    static inline Ref<FakeCoopPlayer> Instance;

    Ref<Animator> BehaviourControler;  // its decisions: "Idle", "Move", "Attack", "Death"
    float CheckThreatTime = 0.35f;     // seconds between two steps aside
    bool TestingThreat = false;        // never dodges

    int IndexInList = 0;  // in ResourcesManager::FakeCoopPlayers
    Ref<FakeCoopBrain> Brain;
    ObjectMap<SceneObject, ThreatForFakeCoop> DictionaryOfThreats;  // by what carries the danger
    bool BulletDetector = false;  // on the way to the exit it watches for late shots

    // An attack has begun. `key` names its record; `target` is whom it is aimed at, if anybody.
    void AddThreatToDictionary(SceneObject* danger, const char* key, SceneObject* target,
                               Vector3 pointOfImpact);
    void FindClosestEnemy() override;
    void OnStageStart() override;
    void OnLevelParametersInitialize() override;
    void OnStageEnd() override;

protected:
    void OnCreate() override;

private:
    void Act() override;
    void SetOut() override;
    void Rest() override;
    void OnPauseChanged(bool isPaused) override;
    void OnFallen() override;
    void OnGotUp() override;
    void Follow(const Escorted& escorted);
    void DodgeBullet();
    bool SeesBulletComing() const;

    float _waitTimeToMoveCart = 2;        // seconds until it looks after whom they lead
    float _dodgeEndStateBulletsTime = 0;  // seconds left
    Vector3 _nextLvlDestination;          // where it goes on to after the dodge
};
