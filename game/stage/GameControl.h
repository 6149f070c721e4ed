// The stage controller: who fights in the present level, whether the stage is paused, and what
// happens when everybody is dead. The first level of a run brings it, and it lives until the menu
// returns. The game modes derive from it and override its operations.
//   GameControl.cpp  the controller's own life and the set-up of each level
//   StageEnd.cpp     when a level is cleared, and what it pays
//   HeroDeath.cpp    what follows the hero's death
#pragma once

#include "engine/Component.h"
#include "engine/ObjectMap.h"
#include "game/Enumerations.h"
#include "game/equipment/Loot.h"

class Animator;
class EnemyBehavior;
class Joystick;
class ParticleEffect;

class GameControl : public Component {
public:
    static inline Ref<GameControl> Instance;

    std::vector<int> XpToLevelUp;  // total experience at which each level of a run ends
    Vector3 PlayerStartPosition;
    int NumberOfEnemies = 0;  // registered and still counted
    ObjectMap<SceneObject, Ref<EnemyBehavior>> EnemyDictionary;
    int CoinsCollected = 0;  // in the run so far
    bool PlayerRevived = false;
    ::GamePause GamePause = ::GamePause::NO;  // what fights acts only while it is NO
    float lastLoadedSceneIndex = -1;          // the exit of this level has fired
    bool PauseButtonClicked = false;          // projectiles outlive such a pause in single player
    float TotalXPForLevel = 0;
    bool EndStageFlag = false;                 // the level is cleared: exits open, coins fly
    bool EnemyParametersAssignedFlag = false;  // the roster stands: targets may be chosen
    ObjectMap<SceneObject, Vector3>
        RestrictedPositions;  // places that jumping enemies have claimed
    bool BonusLevel = false;
    bool IsBossLvl = false;
    ::GameState PrevGameState = ::GameState::SinglePlayer;
    bool BossAlive = false;
    Ref<class EnemyInstantiation> EnemyInstantiation;  // the level's spawner
    std::vector<LootUIData> lootRewards;
    bool StartBattleTimer = false;
    float BattleTimer = 0;
    Ref<::Joystick> Joystick;
    bool FireworksInstantiated = false;

    bool IsPaused() const { return GamePause == ::GamePause::YES; }

    // The roster. The set-up runs again after every wave and every enemy that splits.
    virtual void InitializeLevelParameters();
    virtual void RemoveFromDictionary(SceneObject* obj);
    void KillAllEnemies();
    bool CheckAllEnemiesHP() const;  // everybody still has health
    void ReinstantiateEnemies() {}   // after a shared run; there are none yet
    virtual void SetPlayerPosition();
    virtual void PlayerFindClosestTarget();
    virtual bool IsEquipmentEnabled() const { return true; }
    void ResetSceneSpecificVariables();

    // The pause menu also holds what the pause flag leaves running.
    void PauseAllAnimators();
    void ResumeAllAnimators();
    void PauseAllParticleEffects();
    void ResumeAllParticleEffects();

    // The end of a level. Whoever starts the watch hosts it, and it ends with the level.
    Routine CheckForEndStage();
    virtual bool IsStageFinished() const;
    virtual void OnStageEnd();
    int GetXPToLevelUp(int level) const;
    int GetXpToLevelUpCount() const { return int(XpToLevelUp.size()); }
    virtual void AddXpToPlayer(float xp);

    virtual void DoOnDeath();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void CheckContent(ContentReport& report) const override;
    void ReadExperienceTable();
    void SetFPS();
    void RegisterEnemies();
    void HandOutLoot();
    Routine TickServerTime();
    Routine FollowHeroDeath();
    void PayLevel();

    Ref<SceneObject> nextLevel;  // the exit of the present level
    int coinsOfLevel = 0;
    std::vector<Ref<Animator>> pausedAnimators;
    std::vector<std::pair<Ref<ParticleEffect>, float>> pausedEffects;  // with their speed
};
