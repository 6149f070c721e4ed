// The stage controller: which enemies are in the current level, whether the stage is paused, and
// what happens when all enemies are dead. It is created with the first level of a run and lives
// until the menu returns. The game modes derive from it and override its operations.
//   GameControl.cpp  the controller's own life and the set-up of each level
//   StageEnd.cpp     when a level is cleared, and what it pays
//   RunRewards.cpp   the first skill of a run, and what events cost and pay
//   HeroDeath.cpp    what follows the hero's death
//   GoingAlone.cpp   a run that loses its second player, human or bot
#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Json.h"
#include "engine/Template.h"
#include "game/Enumerations.h"
#include "game/services/HeldSwitch.h"
#include "game/stage/Roster.h"

struct BackendReply;
class Animator;
class EndScreen;
class EnemyBehavior;
class EnemyParameters;
class Item;
class Joystick;
class ParticleEffect;
class Player;
namespace GamesparksData {
struct EventReward;
struct InventoryItem;
}  // namespace GamesparksData

struct LootUIData {  // a row of the end screen
    std::string ImageSprite, BackgroundSprite, ValueText;
};

class GameControl : public Component, public Roster {
public:
    static inline Ref<GameControl> Instance;

    std::vector<int> XpToLevelUp;  // total experience at which each level of a run ends
    Vector3 PlayerStartPosition;
    int CoinsCollected = 0;  // in the run so far
    bool PlayerRevived = false;
    bool PlayerClickRevive = false, OtherPlayerClickRevive = false;  // each player's wish to go on
    ::GamePause GamePause = ::GamePause::NO;  // the fight only runs while this is NO ...
    static inline HeldSwitch IsHeld;  // ... and no missing partner or connection holds the stage
    float lastLoadedSceneIndex = -1;  // number of the level the last exit led to
    bool PauseButtonClicked = false;  // projectiles outlive such a pause in single player
    bool ReadyToLeave = true;         // false in a shared run until its network room is left
    bool MultiplayerPauseEnabled = true;  // wait for a partner who minimises the game
    int TargetIndex = -1;  // the player who got the last piece of experience; they take turns
    float LevelUpWaveDelayTimer = 0;  // set by level-ups, but nothing reads it
    float TotalXPForLevel = 0;
    bool EndStageFlag = false;                 // the level is cleared: exits open, coins fly
    bool EnemyParametersAssignedFlag = false;  // the roster is complete: targets may be chosen
    bool BonusLevel = false;
    ::GameState PrevGameState = ::GameState::SinglePlayer;
    Ref<class EnemyInstantiation> EnemyInstantiation;  // the level's spawner
    std::vector<LootUIData> lootRewards;  // of an event or challenge, for the end screen
    std::shared_ptr<GamesparksData::InventoryItem> EventItemReward;
    bool StartBattleTimer = false;
    float BattleTimer = 0;
    Ref<::Joystick> Joystick;
    bool FireworksInstantiated = false;

    bool IsPaused() const { return GamePause == ::GamePause::YES || IsHeld; }

    // The roster. Its set-up runs again after every wave and whenever an enemy splits.
    virtual void InitializeLevelParameters();
    virtual void RemoveFromDictionary(SceneObject* obj);
    // The enemies, each once. Some have only their parts registered; these count as one.
    std::vector<EnemyBehavior*> UniqueEnemies() const;
    void KillAllEnemies();
    bool CheckAllEnemiesHP() const;  // all enemies still have health
    // After a shared run: its enemies disappear with the network room, and local ones replace them.
    virtual void ReinstantiateEnemies();
    virtual void SetPlayerPosition();
    virtual void SetMultiplayerPlayerPosition();
    virtual void PlayerFindClosestTarget();
    virtual bool IsEquipmentEnabled() const { return true; }
    virtual bool AreRivals() const { return false; }     // the players fight each other
    virtual bool EndsWithBoss() const { return false; }  // on the boss's death, so wrecks sink fast
    virtual void ScaleEnemy(EnemyParameters&) const {}   // once a new enemy has its table values
    void ResetSceneSpecificVariables();

    void SetFPS();  // according to the graphics quality

    // For the pause menu, which also stops what the pause flag leaves running.
    void PauseAllAnimators();
    void ResumeAllAnimators();
    void PauseAllParticleEffects();
    void ResumeAllParticleEffects();

    // Waits for the end of the level. The caller hosts the routine and must be part of the level.
    Routine CheckForEndStage();
    virtual bool IsStageFinished() const;
    virtual bool HasWaves() const;  // more enemies come later
    virtual void OnStageEnd();
    // For a player who wants to leave: if the run is decided, lets it go on to its result, which
    // opens soon. Returns false as long as nothing is decided.
    bool SkipToResult();
    // The experience of a fight that is won but hasn't paid yet, for instance while a boss's wreck
    // burns. If the game ends then, the player is owed it and everything else the level brings.
    float ExperienceDue() const;
    void AddExperienceDue(float experience);
    int GetXPToLevelUp(int level) const;
    int GetXpToLevelUpCount() const { return int(XpToLevelUp.size()); }
    virtual void AddXpToPlayer(float xp);
    virtual void ManualCoinGather(float xpToGive, bool onlyCoins);  // everything left in the level
    void StartBossEffectsCoroutine();

    bool InstantiateSpinnerWheel = false;  // reward wheels may appear in this run's rooms
    bool BeginsWithSkill = true;  // off when trying out a single room, or continuing in a later one
    virtual bool OffersSkills() const { return true; }  // at the start of a run
    virtual Routine ShowLevelUpScreen();                // the run's first choice of a skill
    virtual void OnSkillsChosen() {}                    // several at once, before the fight
    virtual bool OffersDoubleCoins() const { return CoinsCollected > 0; }  // for a video
    int CoinsEarned() const;  // including those still being counted up
    // The prize of an event or a challenge for a final rank: 0 is the winner, below 0 gets none.
    struct Prize {
        int coins = 0;
        std::shared_ptr<Item> item;
        Json payments = Json::NewMap();  // made by RunReport, keyed by ID
        std::vector<LootUIData> shown;
    };
    Prize PrizeFor(int place) const;
    virtual int FinalPlace(bool isWon) const;
    void GenerateItemResponse(const BackendReply& reply);

    // The hero's death: after some seconds an extra life, an offer to go on, or the run's end.
    virtual void DoOnDeath();
    virtual void RevieveScreenOpen();
    virtual void OnRevive();  // called when the player wants to pay for it
    void ReviveResponse(const BackendReply& reply);
    void DoRevive();
    virtual void StandUp();           // revives the hero with full health
    void HandleDeathAlone();          // what follows a death without a partner, or after losing one
    virtual bool HasRevives() const;  // a hero who goes down now can be revived for a rune
    virtual bool AskBotForHelp();     // false if no bot can help
    void ReviveScreenOpenByCoopFake();        // the bot is down and will get up
    void ReviveScreenOpenByCoopFakeNoLife();  // the bot is down and needs the player's help
    void ReviveScreenOpenPlayerNeedHelp();    // the player is down and needs the bot's help
    void DestroyMinesInRadius() const;        // around the hero
    Event<Vector3, float> MinesSwept;         // centre and radius of the swept area

protected:
    virtual bool AreAllEnemiesBeaten() const;  // true even while a boss's wreck still burns
    static void Place(Player& hero, Vector3 place);
    // Runs after the end of the stage in modes without an exit. A player who wants to leave cuts it
    // short.
    Routine Celebrate(float seconds);
    Routine CelebrateAndWin();

    bool isOver = false;  // the run is decided, and its result opens by itself
    // The result screen that a decided run leads to; null while the run is open.
    virtual EndScreen* PendingResultScreen() const;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationQuit() override;

private:
    void CheckContent(ContentReport& report) const override;
    void ReadExperienceTable();
    void RegisterEnemies();
    void HandOutLoot();
    Routine LeaveOnceRewarded();
    Routine DelayReviveScreen();
    void HandleDeathTogether();
    Routine ShowDefeatScreen();
    void UseExtraLife();
    void ResumeWhenBothAgree();
    void ShowReviveMessage(const char* title, const char* waiting, bool canReviveFriend);
    void GrantLevelRewards();
    Routine CelebrateBoss();
    void PayBuyIn();
    void UpdateInterimResult();
    void AddReward(Prize& prize, const GamesparksData::EventReward& reward) const;
    void PrepareEventItem();
    void PlaceSkillPickup();

    int minimisedAt = 0;         // when the game was minimised
    Ref<SceneObject> nextLevel;  // the exit of the current level
    bool hasFought = false;      // the current level has had enemies
    bool areRewardsDue = false;  // the level is cleared, but hasn't paid yet
    bool isInHurry = false;      // the player wants to leave
    int savedWorth = -1;         // coins and items in the saved result; -1 if there is none
    Template<> skillPickup;
    RoutineHandle bossEffects;
    std::vector<std::pair<Ref<Animator>, float>> pausedAnimators;  // with their original speeds
    std::vector<std::pair<Ref<ParticleEffect>, float>> pausedEffects;
};
