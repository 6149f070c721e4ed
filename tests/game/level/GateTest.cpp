#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/sound/SoundLog.h"
#include "engine/ways/Ways.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/EnemyParameters.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/level/BeginRun.h"

// Nobody hurts the hero, and whoever comes falls at once. Waves want to see him walk first.
static void Win() {
    GameControl* stage = GameControl::Instance.Get();
    Player* hero = Player::Instance.Get();
    if (!stage || !hero || stage->IsPaused()) return;
    hero->Stats()->CurrentHP = hero->Stats()->MaxHealth;
    hero->Stats()->Level = 100;  // no choice of a skill
    for (auto& [object, enemy] : stage->EnemyDictionary)
        if (enemy) enemy->Stats()->CurrentHP = 0;
    if (stage->EnemyDictionary.IsEmpty() && !stage->EndStageFlag)
        hero->object->SetPosition({5.5f, 0, -3});
}

static bool IsGateOpen() {
    SceneObject* gate = Scenes::FindByTag("Gate");
    return gate && !gate->Get<WayObstacle>()->IsEnabled();
}

TEST_CASE("Whoever wins gets out of every room of every chapter") {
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
                return isLast ? IsGateOpen() : SceneControl::CurrentScene > level;
            };
            for (int frame = 0; frame < 3600 && !isLeft(); ++frame) {
                Win();
                player.AdvanceFrame();
            }
            REQUIRE(isLeft());
        }
    }
}

TEST_CASE("Won fights are celebrated, each once; peaceful rooms are not") {
    BeginRun run({"JUNGLE"});
    SoundLog::Clear();
    AdvanceFrames(200);
    CHECK(SoundLog::Count("Fireworks") == 0);
    for (int fight = 0; fight < 2; ++fight) {
        SceneControl::LevelsToLoad.push_back(SceneControl::LevelsToLoad[0]);
        SceneControl::LevelsToLoad.back().LevelName = "Jungle_Clearing";
        SceneControl::LevelsToLoad.back().EnemyConfiguration = 0;
        run.GoOn();
        SoundLog::Clear();
        for (int frame = 0; frame < 300; ++frame) {
            Win();
            AdvanceFrame();
        }
        CHECK(SoundLog::Count("Fireworks") == 5);
    }
}
