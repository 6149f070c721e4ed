#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/sound/SoundLog.h"
#include "game/level/StageExits.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/stage/AutoMoveDetect.h"
#include "game/stage/NextLevel.h"
#include "standins/device/LocalServices.h"
#include "tests/TestLog.h"
#include "tests/game/Fight.h"
#include "tests/game/level/BeginRun.h"
#include "tests/game/onboarding/StubTutorial.h"

TEST_CASE(
    "The exit opens once per level, when all enemies are dead, and waits for a pause to end") {
    Fight fight;
    fight.PreventLevelUps();
    LocalServices services;
    TestLog log;
    SceneObject* exit = Scenes::FindFirst<NextLevel>()->object;
    int level = SceneControl::CurrentScene;
    auto waitAtExit = [&](int frames) {
        for (; frames > 0 && SceneControl::CurrentScene == level; --frames) {
            fight.Hero().object->SetPosition(exit->Position());
            AdvanceFrame();
        }
    };
    waitAtExit(120);
    CHECK(SceneControl::CurrentScene == level);
    SoundLog::Clear();
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    Scenes::FindFirst<StageExit>()->Initialize();  // a gate that is created late
    CHECK(fight.Stage().EndStageFlag);
    AdvanceFrame();
    CHECK(SoundLog::Count("GateOpen") > 0);
    while (!SceneControl::Instance->FadePanelAnimator->GetBool("FadeOut")) waitAtExit(1);
    fight.Stage().GamePause = GamePause::YES;
    waitAtExit(120);
    CHECK(SceneControl::CurrentScene == level);
    fight.Stage().GamePause = GamePause::NO;
    waitAtExit(600);
    CHECK(SceneControl::CurrentScene == level + 1);
    CHECK(std::count_if(log.lines.begin(), log.lines.end(), [](const std::string& line) {
              return line.find("level_finished") != line.npos;
          }) == 1);
}

TEST_CASE(
    "If the partner walks out and leaves the run, the screen stays clear until the hero follows") {
    Fight fight;
    fight.PreventLevelUps();
    Ref<GameManagerForMultiplayer> coordinator = GameManagerForMultiplayer::Instance;
    for (EnemyBehavior* enemy : fight.Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    Vector3 gate = Scenes::FindFirst<AutoMoveDetect>()->object->Position();
    SceneObject* partner = Scenes::NewObject("Partner");
    partner->tag = "FakePlayer";
    partner->Add<Body>()->isKinematic = true;
    partner->Add<SphereCollider>();
    partner->SetPosition(gate);
    AdvanceFrames(3);
    REQUIRE(coordinator->FakePlayerTriggerAutoMove);
    coordinator->OtherPlayerLeftRoom = true;
    auto isDarkening = [] {
        SceneControl::Instance->StartFadeInAnim();
        AdvanceFrames(2);
        return SceneControl::Instance->FadePanelAnimator->GetBool("FadeOut");
    };
    CHECK_FALSE(isDarkening());
    fight.Hero().object->SetPosition(gate);
    AdvanceFrames(3);
    CHECK(isDarkening());
}

TEST_CASE("Gates stay in place from their first frame on, and the tutorial knows of them") {
    StartOver();
    StubTutorial();
    SceneObject* door = Scenes::NewObject("Door");
    door->SetPosition({3, 0, 2});
    door->Add<DoorMove>()->Initialize();  // called by its pool, right after its creation
    Scenes::NewObject("Bridge")->Add<Bridge>();
    AdvanceFrame();
    CHECK(door->Position() == Vector3{3, 0, 2});
    CHECK(TutorialManager::Instance->IsThereBossGate);
    StartOver();
}

TEST_CASE("A gate that has slid open in one room is closed in the next") {
    GamesparksData::ChapterData desert;
    desert.PoolTag = "W3_";
    desert.LevelFrameConfig = 3;
    for (const char* room : {"Arena_Start", "Desert_Dunes"}) {
        desert.Levels.emplace_back().LevelName = room;
        desert.Levels.back().WeatherID = "DESERT";
    }
    desert.Levels.back().EnemyConfiguration = 0;
    BeginRun run(desert);
    AdvanceFrames(150);
    Ref<SceneObject> slab = Scenes::FindFirst<DoorMove>()->object;
    CHECK(slab->Position().x > 8);
    run.LoadNextLevel();
    REQUIRE(slab);
    CHECK(slab->Position().x == 5.5f);
}
