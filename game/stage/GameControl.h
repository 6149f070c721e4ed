// The stage controller: who fights in the present level, whether the stage is paused, and what
// happens when everybody is dead. The first level of a run brings it, and it lives until the menu
// returns. The game modes derive from it and override its operations.
//   GameControl.cpp  the controller's own life and the set-up of each level
//   StageEnd.cpp     when a level is cleared, and what it pays
//   RunRewards.cpp   the first skill of a run, and what events cost and pay
//   HeroDeath.cpp    what follows the hero's death
//   GoingAlone.cpp   a run that loses its second player, human or not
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
    bool PlayerClickRevive = false, OtherPlayerClickRevive = false;  // both want to go on
    ::GamePause GamePause = ::GamePause::NO;  // what fights acts only while it is NO ...
    static inline HeldSwitch IsHeld;          // ... and no awaited partner or network holds it
    float lastLoadedSceneIndex = -1;          // the exit of this level has fired
    bool PauseButtonClicked = false;          // projectiles outlive such a pause in single player
    bool ReadyToLeave = true;                 // false in a shared run until its room is left
    bool MultiplayerPauseEnabled = true;      // both wait for a player who minimises the game
    int TargetIndex = -1;                     // the player to whom the next coin flies
    float LevelUpWaveDelayTimer = 0;          // seconds by which a level-up holds the next wave
    float TotalXPForLevel = 0;
    bool EndStageFlag = false;                 // the level is cleared: exits open, coins fly
    bool EnemyParametersAssignedFlag = false;  // the roster stands: targets may be chosen
    bool BonusLevel = false;
    ::GameState PrevGameState = ::GameState::SinglePlayer;
    Ref<class EnemyInstantiation> EnemyInstantiation;  // the level's spawner
    std::vector<LootUIData> lootRewards;               // an event's, for the end screen
    std::shared_ptr<GamesparksData::InventoryItem> EventItemReward;
    bool StartBattleTimer = false;
    float BattleTimer = 0;
    Ref<::Joystick> Joystick;
    bool FireworksInstantiated = false;

    bool IsPaused() const { return GamePause == ::GamePause::YES || IsHeld; }

    // The roster. The set-up runs again after every wave and every enemy that splits.
    virtual void InitializeLevelParameters();
    virtual void RemoveFromDictionary(SceneObject* obj);
    // Its enemies, each once. Of some only the parts are registered: these count as one.
    std::vector<EnemyBehavior*> WholeEnemies() const;
    void KillAllEnemies();
    bool CheckAllEnemiesHP() const;  // everybody still has health
    // After a shared run: the room's enemies go with it, and this client's own take their places.
    virtual void ReinstantiateEnemies();
    virtual void SetPlayerPosition();
    virtual void SetMultiplayerPlayerPosition();
    virtual void PlayerFindClosestTarget();
    virtual bool IsEquipmentEnabled() const { return true; }
    virtual bool AreRivals() const { return false; }     // the players fight each other
    virtual bool EndsWithBoss() const { return false; }  // right after his wreck has sunk
    virtual void ScaleEnemy(EnemyParameters&) const {}   // who is being made; after its tables
    void ResetSceneSpecificVariables();

    void SetFPS();  // as the picture's quality says

    // The pause menu also holds what the pause flag leaves running.
    void PauseAllAnimators();
    void ResumeAllAnimators();
    void PauseAllParticleEffects();
    void ResumeAllParticleEffects();

    // The end of a level. Whoever starts the watch hosts it, and it ends with the level.
    Routine CheckForEndStage();
    virtual bool IsStageFinished() const;
    virtual bool HasWaves() const;  // enemies come also later
    virtual void OnStageEnd();
    // Whoever wants to leave a run that is decided goes on, and soon sees what it has brought.
    // False as long as nothing is decided.
    bool LeadToResult();
    // The experience of a fight that is won and has not paid yet, as a boss's wreck still burns.
    // Whoever's game ends then is owed it, and all else that the level brings.
    float ExperienceDue() const;
    void Owe(float experience);
    int GetXPToLevelUp(int level) const;
    int GetXpToLevelUpCount() const { return int(XpToLevelUp.size()); }
    virtual void AddXpToPlayer(float xp);
    virtual void ManualCoinGather(float xpToGive, bool onlyCoins);  // all that lie in the level
    void StartBossEffectsCoroutine();

    bool InstantiateSpinnerWheel = false;  // reward wheels may stand in this run's rooms
    bool BeginsWithSkill = true;           // off where a single room is tried out
    virtual bool OffersSkills() const { return true; }  // at a run's beginning
    virtual Routine ShowLevelUpScreen();                // the run's first choice of a skill
    virtual void OnSkillsChosen() {}                    // several at once, before the fight
    virtual bool OffersDoubleCoins() const { return CoinsCollected > 0; }  // for a video
    int CoinsEarned() const;  // also those that are still being counted up
    // What an event or a challenge brings for a place among the players: 0 for the winner's, below
    // it for none.
    struct Prize {
        int coins = 0;
        std::shared_ptr<Item> item;
        Json payments = Json::NewMap();  // as RunReport makes them, by their IDs
        std::vector<LootUIData> shown;
    };
    Prize PrizeFor(int place) const;
    virtual int PlaceOf(bool isWon) const;
    void GenerateItemResponse(const BackendReply& reply);

    // The hero's death: after some seconds an extra life, an offer to go on, or the run's end.
    virtual void DoOnDeath();
    virtual void RevieveScreenOpen();
    virtual void OnRevive();  // the player wants to pay for it
    void ReviveResponse(const BackendReply& reply);
    void DoRevive();
    virtual void GetUp();  // whoever has paid for it
    void DecideAlone();    // what follows the death of one who has no partner, or none any more
    virtual bool HasRevives() const;          // whoever falls now may get up for a rune
    virtual bool AskBotForHelp();             // false when there is none who could
    void ReviveScreenOpenByCoopFake();        // the bot is down and will get up
    void ReviveScreenOpenByCoopFakeNoLife();  // and only with the player's help
    void ReviveScreenOpenPlayerNeedHelp();    // the other way round
    void DestroyMinesInRadius() const;        // around the hero
    Event<Vector3, float> MinesSwept;         // these: a place, and how far around it

protected:
    virtual bool AreAllBeaten() const;  // but a boss's wreck may still burn
    static void Place(Player& hero, Vector3 place);
    // After the stage's end, where no exit leads out of the run. Whoever wants to leave cuts it
    // short.
    Routine Celebrate(float seconds);
    Routine CelebrateAndWin();

    bool isOver = false;  // the run is decided, and its result comes by itself
    // To which a decided run leads; none as long as it is open.
    virtual EndScreen* ResultToCome() const;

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
    Routine LeadOutWhenPaid();
    Routine DelayReviveScreen();
    void DecideTogether();
    Routine ShowDefeatScreen();
    void UseExtraLife();
    void GoOnWhenBothWant();
    void TellOnReviveScreen(const char* title, const char* waiting, bool canSaveFriend);
    void PayLevel();
    Routine CelebrateBoss();
    void PayBuyIn();
    void ForeseeResult();
    void AddReward(Prize& prize, const GamesparksData::EventReward& reward) const;
    void PrepareEventItem();
    void PlaceSkillPickup();

    int leftAt = 0;              // when the game was minimised
    Ref<SceneObject> nextLevel;  // the exit of the present level
    bool hasFought = false;      // somebody stood in the present level
    bool isPaymentDue = false;   // it is cleared, and has not paid yet
    bool isInHurry = false;      // wants to leave
    int foreseen = -1;           // what the result that is kept is worth, in coins and things
    Template<> skillPickup;
    RoutineHandle bossEffects;
    std::vector<std::pair<Ref<Animator>, float>> pausedAnimators;  // with their speed
    std::vector<std::pair<Ref<ParticleEffect>, float>> pausedEffects;
};
