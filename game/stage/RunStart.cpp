#include "game/stage/RunStart.h"

#include "engine/Scenes.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/stage/GameSettings.h"
#include "game/stage/SceneControl.h"

DESCRIBE(RunStart, Component, levels, enemyDamage)

Routine RunStart::Start() {
    co_await NextFrame();  // the registry makes the run's managers in its first frame
    auto chapter = GamesparksData::ChapterDataGS.find(GameSettings::ChapterToPlayID);
    bool isTold = GamesparksAuthenticationManager::GamesparksInitialized &&
                  chapter != GamesparksData::ChapterDataGS.end();
    if (isTold) {
        GameSettings::CharacterLevelUpParametersID = chapter->second.CharacterLevelUpID;
        GameSettings::ActivePoolTag = chapter->second.PoolTag;
        GameSettings::FrameConfigurationID = chapter->second.LevelFrameConfig;
        SceneControl::Instance->SetLevelsToLoad(chapter->second.Levels,
                                                chapter->second.EnemyDamage);
    } else {
        SceneControl::Instance->SetLevelsToLoad(levels, enemyDamage);
    }
    SceneControl::Instance->LoadScene();
}
