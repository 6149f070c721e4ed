// Leads a run from level to level and back to the menu. Its object lives as long as the game.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/backend/records/Levels.h"

class Animator;

// What a run is played with. Chapters, events, challenges and hunts each tell it in their records.
struct RunPlan {
    std::vector<GamesparksData::LevelData> levels;
    int frame = -1;       // what stands around its rooms
    std::string poolTag;  // of the pools that its frame and rooms need
    int levelUps = -1;    // row of the backend's table
    int enemyDamage = 100;
    bool isChapter = false;  // else it brings no progress on the map
};

class SceneControl : public Component {
public:
    static inline Ref<SceneControl> Instance;

    static inline int CurrentScene = 0;  // number of the level being played, from 1; 0 in the menu
    static inline std::vector<GamesparksData::LevelData> LevelsToLoad;
    static inline int EnemyBaseDamage = 0;  // of the chapter

    static int LevelCount() { return int(LevelsToLoad.size()); }
    static bool IsLastLevel() {
        return CurrentScene == LevelCount() && !bonusRoom && nextBonusRoom.empty();
    }
    // The record of the level being played; null outside a run that has records.
    static const GamesparksData::LevelData* CurrentLevel();
    static bool IsLevelOfRun(const std::string& name);
    // Some rooms are still to come: nobody may pay for a run there.
    static bool AreThere(const std::vector<GamesparksData::LevelData>& levels);

    Ref<Animator> FadePanelAnimator;
    bool AlreadyStarted = false;  // the level's revive star has been placed
    // How two clients change levels together.
    bool OtherPlayerSceneLoaded = false, OtherPlayerReceivesRPCForLoad = false;
    bool MasterFinishFakeAnim = false, IfFakefadePanelRPCSend = false;
    bool InstantiateCoopFake = false;  // a bot stands in for the partner

    void PrepareRun(const RunPlan& plan);  // which begins with LoadScene
    void SetLevelsToLoad(std::vector<GamesparksData::LevelData> levelsToLoad, int baseEnemyDamage);
    void LoadScene();  // the next level, its cinematic first
    // The next one is a room beside the run. It does not count, and the run goes on after it; to
    // the last level it leads back.
    static void VisitBonusRoom(const std::string& room, BonusLevelType type);
    static bool IsInBonusRoom() { return bonusRoom.has_value(); }
    void LoadMenuScene();
    void ReloadScene();      // the present one begins anew
    void StartFadeInAnim();  // to black; the panel then decides what comes next
    void StartFadeOutFakeAnim();
    void FalseFadeOutAnimations();
    void StartFadeOutAnim();  // the screen clears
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

    static inline std::optional<GamesparksData::LevelData> bonusRoom;  // the present one
    static inline std::string nextBonusRoom;
    static inline BonusLevelType nextBonusType{};

    // About the scene being loaded: neither of them is a new level.
    bool isCinematic = false, isAgain = false;
};
