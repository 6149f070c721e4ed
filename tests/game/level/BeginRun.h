// Starts a run through any levels from the menu, without the initial choice of a skill.
#pragma once

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"

class BeginRun {
public:
    explicit BeginRun(const GamesparksData::ChapterData& chapter) {
        StartOver();
        Scenes::loaded.Add(SkipInitialSkillChoice);
        Scenes::Load("MenuScene");
        AdvanceFrames(3);
        SceneControl::Instance->PrepareRun({.levels = chapter.Levels,
                                            .frame = chapter.LevelFrameConfig,
                                            .poolTag = chapter.PoolTag,
                                            .enemyDamage = 1});
        SceneControl::Instance->LoadScene();
    }
    // Starts a run through jungle levels with these weathers and no enemies.
    explicit BeginRun(const std::vector<std::string>& weathers)
        : BeginRun(ChapterWithoutEnemies(weathers)) {
        AdvanceFrames(4);
    }
    ~BeginRun() {
        Scenes::loaded.Remove(SkipInitialSkillChoice);
        StartOver();
    }
    void LoadNextLevel() const {
        SceneControl::Instance->LoadScene();
        AdvanceFrames(4);
    }

private:
    static GamesparksData::ChapterData ChapterWithoutEnemies(
        const std::vector<std::string>& weathers) {
        GamesparksData::ChapterData chapter;
        chapter.PoolTag = "W2_";
        chapter.LevelFrameConfig = 2;
        for (const std::string& weather : weathers) {
            chapter.Levels.emplace_back().LevelName = "Arena_Start";
            chapter.Levels.back().WeatherID = weather;
        }
        return chapter;
    }
    static void SkipInitialSkillChoice(const std::string&) {
        if (GameControl::Instance) GameControl::Instance->BeginsWithSkill = false;
    }
};
