#include <doctest/doctest.h>

#include <filesystem>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/Fireworks.h"
#include "tests/TestFolder.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/level/BeginRun.h"
#include "tests/game/level/WayOut.h"

// One step of winning a fight: keeps the hero alive and kills every enemy. If there are none yet,
// moves him, because waves only start after his first steps.
static void Win() {
    GameControl* stage = GameControl::Instance.Get();
    Player* hero = Player::Instance.Get();
    if (!stage || !hero || stage->IsPaused()) return;
    hero->Stats()->CurrentHP = hero->Stats()->MaxHealth;
    hero->Stats()->Level = 100;  // so that no skill choice opens
    for (auto& [object, enemy] : stage->EnemyDictionary)
        if (enemy) enemy->Stats()->CurrentHP = 0;
    if (stage->EnemyDictionary.IsEmpty() && !stage->EndStageFlag)
        hero->object->SetPosition({5.5f, 0, -3});
}

TEST_CASE("Every room of every chapter lets the hero out once he has won, and not before") {
    for (const Json& row : (*Content::Read("backend", "MapData"))["Chapters"].Items()) {
        GamesparksData::ChapterData chapter;
        ReadRecord(chapter, row);
        BeginRun run(chapter);
        ScriptedPlayer player;
        for (int level = 1; level <= int(chapter.Levels.size()); ++level) {
            CAPTURE(chapter.OrderNumber);
            CAPTURE(chapter.Levels[size_t(level - 1)].LevelName);
            auto isLeft = [&] {
                bool isLast = level == int(chapter.Levels.size());  // the run ends behind its gate
                return isLast ? GameControl::Instance->EndStageFlag && IsExitOpen()
                              : SceneControl::CurrentScene > level;
            };
            bool isOpenInFight = false;
            for (int frame = 0; frame < 3600 && !isLeft(); ++frame) {
                GameControl* stage = GameControl::Instance.Get();
                if (stage && !stage->EndStageFlag && !stage->EnemyDictionary.IsEmpty())
                    isOpenInFight = IsExitOpen();
                Win();
                player.AdvanceFrame();
            }
            REQUIRE(isLeft());
            CHECK_FALSE(isOpenInFight);
        }
    }
}

TEST_CASE("The content check reports a level without a gate") {
    std::string folder = TestFolder() + "/gates", map = folder + "/backend/MapData.json";
    std::filesystem::copy(Content::Folder(), folder, std::filesystem::copy_options::recursive);
    std::string levels = *ReadFile(map), weather = "\"JUNGLE_DAYRAIN\"";
    WriteFile(map, levels.replace(levels.find(weather), weather.size(), "\"JUNGLE_HAIL\""));
    Content::SetFolder(folder);
    std::vector<std::string> errors = Content::CheckAll().errors;
    Content::SetFolder("");
    REQUIRE(errors.size() == 1);
    CHECK(errors[0].find("JUNGLE_HAIL") != std::string::npos);
}

TEST_CASE("Each won fight sets off fireworks once; peaceful rooms set off none") {
    BeginRun run({"JUNGLE"});
    SoundLog::Clear();
    AdvanceFrames(200);
    CHECK(SoundLog::Count("Fireworks") == 0);
    for (int fight = 0; fight < 2; ++fight) {
        SceneControl::LevelsToLoad.push_back(SceneControl::LevelsToLoad[0]);
        SceneControl::LevelsToLoad.back().LevelName = "Jungle_Clearing";
        SceneControl::LevelsToLoad.back().EnemyConfiguration = 0;
        run.LoadNextLevel();
        SoundLog::Clear();
        for (int frame = 0; frame < 300; ++frame) {
            Win();
            AdvanceFrame();
        }
        CHECK(SoundLog::Count("Fireworks") == 5);
        CHECK_FALSE(Scenes::Find("BossEmblemInArena(Clone)"));
    }
}

TEST_CASE("Boss rooms show an emblem on the floor, a different one for the final boss") {
    BeginRun run({"JUNGLE", "JUNGLE"});
    for (bool isFinal : {false, true}) {
        CAPTURE(isFinal);
        GamesparksData::LevelData& level = SceneControl::LevelsToLoad[1];
        level.LevelName = "Jungle_Clearing";
        level.EnemyConfiguration = 0;
        level.IsFinalLevel = isFinal;
        SceneControl::CurrentScene = 1;
        run.LoadNextLevel();
        REQUIRE_FALSE(GameControl::Instance->EnemyDictionary.IsEmpty());
        GameControl::Instance->EnemyDictionary.begin()->first->layer = Parameters::BossLayer;
        Scenes::FindFirst<FireworksEffectController>()->Initialize();
        AdvanceFrame();
        SceneObject* emblem = Scenes::Find("BossEmblem(Clone)");
        CHECK(bool(emblem) == isFinal);
        if (emblem) CHECK(emblem->Position() == Vector3{5.5f, 0, 0});
        CHECK(bool(Scenes::Find("BossEmblemInArena(Clone)")) == !isFinal);
    }
}
