// Leads a run from level to level and back to the menu. Its object lives as long as the game.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/backend/records/Levels.h"

class Animator;

class SceneControl : public Component {
public:
    static inline Ref<SceneControl> Instance;

    static inline int CurrentScene = 0;  // number of the level being played, from 1; 0 in the menu
    static inline std::vector<GamesparksData::LevelData> LevelsToLoad;
    static inline int EnemyBaseDamage = 0;  // of the chapter

    static int LevelCount() { return int(LevelsToLoad.size()); }
    static bool IsLastLevel() { return CurrentScene == LevelCount(); }
    // The record of the level being played; null outside a run that has records.
    static const GamesparksData::LevelData* CurrentLevel();
    static bool IsLevelOfRun(const std::string& name);

    Ref<Animator> FadePanelAnimator;
    bool AlreadyStarted = false;  // the level's revive star has been placed
    // How two clients change levels together.
    bool OtherPlayerSceneLoaded = false, OtherPlayerReceivesRPCForLoad = false;
    bool MasterFinishFakeAnim = false, IfFakefadePanelRPCSend = false;
    bool InstantiateCoopFake = false;  // a bot stands in for the partner

    void SetLevelsToLoad(std::vector<GamesparksData::LevelData> levelsToLoad, int baseEnemyDamage);
    void LoadScene();  // the next level, its cinematic first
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
    void PrepareLevel();
    void CleanUpRun(const std::string& scene);
    void CheckForPlayerInstantiation();
    void SetFade(const char* parameter, bool isOn);
    Routine LeaveRoom();

    // About the scene being loaded: neither of them is a new level.
    bool isCinematic = false, isAgain = false;
};
