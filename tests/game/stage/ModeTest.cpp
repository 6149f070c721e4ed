// What game modes rely on, tested with a small one: a single room without an exit, whose waves are
// spawned by the test. It ends in victory once the last wave is beaten.
#include "engine/Describe.h"
#include "engine/navigation/Navigation.h"
#include "engine/rendering/Camera.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CanvasController.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/RoomPlan.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/SignedInRoom.h"

namespace {
struct TrialMode : GameControl {
    int wavesLeft = 3;

    bool IsStageFinished() const override {
        return wavesLeft == 0 && GameControl::IsStageFinished();
    }
    void OnStageEnd() override {
        GameControl::OnStageEnd();
        CallLater("ShowVictory", 1);
    }
    void ShowVictory() { VictoryScreen::Open(); }
    Routine ShowLevelUpScreen() override { co_return; }
};

class ModeRun : public TestSession {
public:
    ModeRun() {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        GamesparksData::LevelData level;
        level.LevelName = "Arena_Base";
        level.EnemyConfiguration = -1;
        level.WeatherID = "JUNGLE";
        level.IsFinalLevel = true;
        SceneControl::Instance->PrepareRun(
            {.levels = {level}, .frame = 2, .poolTag = "W2_", .levelUps = 3});
        mode = Scenes::NewObject("Mode")->Add<TrialMode>();
        SceneControl::Instance->LoadScene();
        AdvanceFrames(3);
        mode->GamePause = GamePause::NO;
    }
    void PlayWave() {
        for (float x : {3.5f, 7.5f}) Create(TemplateNamed("Beety"), Vector3{x, 0, 4});
        mode->InitializeLevelParameters();
        AdvanceFrames(2);
        for (auto& [object, enemy] : mode->EnemyDictionary) enemy->Stats()->CurrentHP = 0;
        AdvanceFrames(60);
        --mode->wavesLeft;
    }
    static bool CloseResult() {
        ScriptedPlayer scriptedPlayer;
        auto isInMenu = [] { return Scenes::ActiveName() == "MenuScene"; };
        for (int frames = 1200; frames > 0 && !isInMenu(); --frames) scriptedPlayer.AdvanceFrame();
        return isInMenu();
    }

    Ref<TrialMode> mode;
};
}  // namespace
DESCRIBE(TrialMode, GameControl, ShowVictory)

TEST_CASE_FIXTURE(ModeRun,
                  "A mode pays its coins once, for all waves, and its victory leads to the menu") {
    PlayWave();
    CHECK(Scenes::FindAll<CoinToCollect>().size() == 10);
    mode->ManualCoinGather(0, true);
    AdvanceFrames(150);
    CHECK(Scenes::FindAll<CoinToCollect>().empty());
    PlayWave();
    CHECK(mode->CoinsCollected == 0);
    PlayWave();
    AdvanceFrames(90);
    REQUIRE(VictoryScreen::IsOpen());
    CHECK(CanvasController::Instance->VictoryScreenCamera->object->IsActive());
    int coins = mode->CoinsCollected, owned = GamesparksData::PlayerData.Coins;
    CHECK(coins > 0);
    CHECK(CloseResult());
    CHECK(GamesparksData::PlayerData.Coins == owned + coins);
}

TEST_CASE_FIXTURE(ModeRun,
                  "A hero without an animator who vanishes at his death still causes a defeat") {
    GamesparksData::PlayerData.RemainingRevives = 0;
    Player& hero = *Player::Instance;
    hero.Animator = nullptr;
    hero.DoOnDeath();
    hero.object->Destroy();
    AdvanceFrames(4 * 60);
    CHECK(DeathScreen::Instance->IsInitialized);
    CHECK(CloseResult());
}

TEST_CASE("A level cleared while the next one loads pays its own coins, and opens no gate there") {
    SignedInRoom run({"Arena_Base", "Jungle_Clearing", "Arena_Base"});
    EnemyBehavior* beety = run.Put("Beety");
    run.Stage().InitializeLevelParameters();
    run.Stage().StartRoutine(run.Stage().CheckForEndStage());
    beety->Stats()->CurrentHP = 0;
    SceneControl::LevelsToLoad[1].EnemyConfiguration = 0;
    SceneControl::Instance->LoadScene();
    AdvanceFrames(100);
    CHECK_FALSE(run.Stage().EndStageFlag);
    int coins = run.Stage().CoinsCollected;
    CHECK(coins > 0);
    CHECK(std::abs(CoinsPerLevelControl::GetCoinsForThisLevel() - coins) <= 1);
}

TEST_CASE("Starting a room creates a hero, even beside a bot, unless there is one already") {
    for (bool hasOwn : {false, true}) {
        StartOver();
        RoomTrial::Start("Arena_Base");
        if (hasOwn) Create(TemplateNamed("Hero"));
        SceneControl::Instance->InstantiateCoopFake = !hasOwn;
        AdvanceFrames(3);
        CHECK(Scenes::FindAll<Player>().size() == 1);
    }
    StartOver();
}

TEST_CASE_FIXTURE(
    Room, "Paths lead around the obstacles of a room plan, even in a room without moving gates") {
    auto pathLength = [] { return Navigation::Find({5.5f, 0, -3}, {5.5f, 0, 3}).Length(); };
    CHECK(pathLength() == doctest::Approx(6));
    auto* plan = Scenes::NewObject("Plan")->Add<RoomPlan>();
    ReadRecord(*plan, Json{{"signs", Json{{"#", "ArenaStone"}}}});
    std::vector<std::string> rows(RoomPlan::Height, "...........");
    rows[9] = "..#######..";
    plan->Draw(rows);
    AdvanceFrames(2);
    CHECK(pathLength() > 7);
}
