#include <doctest/doctest.h>

#include "game/level/StageExits.h"
#include "game/stage/NextLevel.h"
#include "tests/TestLog.h"
#include "tests/game/Fight.h"

TEST_CASE("The way out opens once a level, when all are dead") {
    Fight fight;
    TestLog log;
    SceneObject* exit = Scenes::FindFirst<NextLevel>()->object;
    int level = SceneControl::CurrentScene;
    auto stand = [&](int frames) {
        for (; frames > 0 && SceneControl::CurrentScene == level; --frames) {
            fight.Hero().object->SetPosition(exit->Position());
            AdvanceFrame();
        }
    };
    stand(120);
    CHECK(SceneControl::CurrentScene == level);
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    Scenes::FindFirst<StageExit>()->Initialize();  // a gate that comes late
    CHECK(fight.Stage().EndStageFlag);
    stand(600);
    CHECK(SceneControl::CurrentScene == level + 1);
    CHECK(std::count_if(log.lines.begin(), log.lines.end(), [](const std::string& line) {
              return line.find("level_finished") != line.npos;
          }) == 1);
}
