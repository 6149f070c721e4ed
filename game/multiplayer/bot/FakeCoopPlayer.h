// The bot partner, which stands in when nobody joins a co-op run. FakeCoopBrain decides what it
// does; the states of its decision animator carry it out.
#pragma once

#include "engine/ObjectMap.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/bot/EnemyThreatInfo.h"

class EscortTarget;
class FakeCoopBrain;

class FakeCoopPlayer : public BotPartner {
public:
    static inline Ref<FakeCoopPlayer> Instance;

    Ref<Animator> BehaviourControler;  // the decision animator: "Idle", "Move", "Attack", "Death"
    float CheckThreatTime = 0.35f;     // seconds between two dodges
    bool TestingThreat = false;        // never dodges

    int IndexInList = 0;  // in ResourcesManager::FakeCoopPlayers
    Ref<FakeCoopBrain> Brain;
    ObjectMap<SceneObject, ThreatForFakeCoop> DictionaryOfThreats;  // keyed by the dangerous object
    bool BulletDetector = false;  // watches for late shots on the way to the exit

    // Reports the start of an attack. `key` names its record; `target` is null if it isn't aimed at
    // anybody.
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
    void BeginMoving() override;
    void Rest() override;
    void OnPauseChanged(bool isPaused) override;
    void OnDowned() override;
    void OnRevived() override;
    void Follow(const EscortTarget& escorted);
    void DodgeBullet();
    bool SeesBulletComing() const;

    float _waitTimeToMoveCart = 2;        // seconds until it checks on the cart
    float _dodgeEndStateBulletsTime = 0;  // seconds left of the dodge
    Vector3 _nextLvlDestination;          // where it goes after the dodge
};
