// Leads a run from level to level and back to the menu. Its object lives as long as the game.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/backend/records/Levels.h"

class Animator;

// The settings of a run, from the records of its chapter, event, challenge or hunt.
struct RunPlan {
    std::vector<GamesparksData::LevelData> levels;
    int frame = -1;       // the scenery around its rooms
    std::string poolTag;  // of the pools that its frame and rooms need
    int levelUps = -1;    // row of the backend's level-up table
    int enemyDamage = 100;
    bool isChapter = false;  // others bring no progress on the map
};

class SceneControl : public Component {
public:
    static inline Ref<SceneControl> Instance;

    static inline int CurrentScene = 0;  // number of the level being played, from 1; 0 in the menu
    static inline std::vector<GamesparksData::LevelData> LevelsToLoad;
    static inline int EnemyBaseDamage = 0;  // of the run

    static int LevelCount() { return int(LevelsToLoad.size()); }
    static bool IsLastLevel() {
        return CurrentScene == LevelCount() && !bonusRoom && nextBonusRoom.empty();
    }
    // The record of the level being played; null outside a run that has records.
    static const GamesparksData::LevelData* CurrentLevel();
    static bool IsLevelOfRun(const std::string& name);
    // False if some of the rooms don't exist yet: players must not pay for such a run.
    static bool DoLevelsExist(const std::vector<GamesparksData::LevelData>& levels);

    Ref<Animator> FadePanelAnimator;
    bool AlreadyStarted = false;  // suppresses the protection after a revive; nothing sets it
    // The state of a level change in multiplayer.
    bool OtherPlayerSceneLoaded = false, OtherPlayerReceivesRPCForLoad = false;
    bool MasterFinishFakeAnim = false, IfFakefadePanelRPCSend = false;
    bool InstantiateCoopFake = false;  // a bot stands in for the partner

    void PrepareRun(const RunPlan& plan);  // LoadScene then starts the run
    void SetLevelsToLoad(std::vector<GamesparksData::LevelData> levelsToLoad, int baseEnemyDamage);
    void LoadScene();  // the next level, or first its cinematic
    // Makes the next scene a bonus room, which doesn't count as a level. Afterwards the run
    // continues; if it was in the last level, it returns there.
    static void VisitBonusRoom(const std::string& room, BonusLevelType type);
    static bool IsInBonusRoom() { return bonusRoom.has_value(); }
    void LoadMenuScene();
    void ReloadScene();      // restarts the current scene
    void StartFadeInAnim();  // to black; the fade panel then decides what comes next
    void StartFadeOutFakeAnim();
    void FalseFadeOutAnimations();
    void StartFadeOutAnim();  // back from black
    bool IsScreenDarkening() const;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnSceneLoaded(const std::string& scene);
    void PrepareLevel(const std::string& scene);
    void CountLevel(const std::string& scene);
    static void LoadLevel(const std::string& name);
    void CleanUpRun(const std::string& scene);
    void CheckForPlayerInstantiation();
    void SetFade(const char* parameter, bool isOn);
    Routine LeaveRoom();

    static inline std::optional<GamesparksData::LevelData> bonusRoom;  // the current one
    static inline std::string nextBonusRoom;
    static inline BonusLevelType nextBonusType{};

    // Describe the scene being loaded: neither a cinematic nor a restart is a new level.
    bool isCinematic = false, isRepeat = false;
};
