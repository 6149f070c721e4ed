// A win pays its prize even if the player leaves before seeing it.
#include "engine/Random.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/PlayerParameters.h"
#include "game/modes/cart/Cart.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/multiplayer/BotPartner.h"
#include "game/progression/events/CustomEvent.h"
#include "game/services/ScreenControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/LootDropController.h"
#include "game/stage/VictoryScreen.h"
#include "game/stage/waves/WaveControl.h"
#include "tests/game/modes/RunFromMenu.h"
#include "tests/game/multiplayer/CoopRuns.h"

using GamesparksData::PlayerData;

namespace {
constexpr const char* QuitButtons[] = {"GameHUD/PauseButton",
                                       "PauseScreen/Elements/Window/Buttons/HomeButton",
                                       "HomeScreenPopup/Window/Leave"};

struct Mode {
    std::string name;
    int prize;  // gems or items
    std::function<void()> enter, win;
    bool hasExit = false;  // walking out wins the run
};

void EnterChallenge(int number) {
    RunFromMenu::EnterChallenge(number, 0, [] { return bool(Player::Instance); });
}
void WinLastRoom() {
    if (!SceneControl::IsLastLevel()) {
        LootDropController::LootToDrop.clear();  // it has already dropped by then
        SceneControl::CurrentScene = SceneControl::LevelCount() - 1;
        return SceneControl::Instance->LoadScene();
    }
    GameControl::Instance->KillAllEnemies();
}
void ReachGate() {
    Player::Instance->object->SetPosition({5.5f, 0, 8});
}

const Mode modes[] = {
    {"chapter", 0, [] { Menu::PressPlay(); }, WinLastRoom, true},
    {"chapter, away from the gate", 0, [] { Menu::PressPlay(); }, WinLastRoom},
    {"tower defence", 5, [] { EnterChallenge(1); },
     [] {
         WaveControl& waves = *WaveControl::Instance;
         if (waves.CurrentWaveIndex == 0) return;
         waves.CurrentWaveIndex = waves.NumberOfWaves();
         GameControl::Instance->KillAllEnemies();
     }},
    {"runner", 5, [] { EnterChallenge(2); }, ReachGate, true},
    {"party", 5, [] { EnterChallenge(3); }, WinLastRoom, true},
    {"cart escort", 5, [] { EnterChallenge(6); },
     [] {
         Cart::Instance->ArrivedAtEnd = true;
         GameControl::Instance->KillAllEnemies();
     }},
    {"plane", 5, [] { EnterChallenge(7); },
     [] {
         GameControlQuarnWing& stage = *GameControlQuarnWing::MyInstance;
         if (stage.NumberOfMainEnemies == 0) return;  // no wave has come yet
         stage.NumberOfWaves = 0;
         stage.BossDestroy = true;
     }},
    {"boss hunt", 1,
     [] {
         PlayerData.LevelProgress.push_back({.ChapterIndex = 102, .Level = 16});
         AdvanceFrames(2);
         Menu::Tap("WorldScreen/Right/Hunt");
     },
     [] {
         for (EnemyBehavior* boss : GameControl::Instance->UniqueEnemies())
             boss->Stats()->CurrentHP = 0;
     }},
    {"last man standing", 10,
     [] {
         PlayerData.MapProgress.Chapter = 5;
         CustomEvent::Begin(GamesparksData::EventParametersGS.at(3));
     },
     [] {
         if (GameControl::Instance->NumberOfEnemies > 0)
             BotPartner::Instance->Stats()->CurrentHP = 0;
     }},
};

bool IsFighting() {
    return Player::Instance && Player::Instance->HasStarted() && GameControl::Instance &&
           GameControl::Instance->HasStarted() && !GameControl::Instance->IsPaused();
}
}  // namespace

TEST_CASE("Leaving after a win still shows the prize, which is paid once") {
    for (const Mode& mode : modes) {
        INFO(mode.name);
        RunFromMenu player;
        auto gemsAndItems = [] { return PlayerData.Diamonds + int(PlayerData.Inventory.size()); };
        int before = gemsAndItems(), coins = PlayerData.Coins;
        mode.enter();
        auto hasWon = [&, frames = 0]() mutable {
            if (IsFighting() && ++frames > 90) mode.win();
            if (!SceneControl::IsLastLevel() || !Player::Instance) return false;
            return mode.hasExit ? Player::Instance->TriggerAutoMoveCollider
                                : GameControl::Instance->EndStageFlag;
        };
        REQUIRE(player.Until(hasWon, 60));
        for (const char* button : QuitButtons) {
            player.Tap(button);
            AdvanceFrames(15);
        }
        REQUIRE(player.Until(VictoryScreen::IsOpen, 5));
        coins += GameControl::Instance->CoinsCollected;
        player.GoHome();
        CHECK(gemsAndItems() == before + mode.prize);
        CHECK(PlayerData.Coins == coins);
    }
}

// Plays until every enemy is beaten, though a boss's wreck may still be burning.
static bool WinRun(RunFromMenu& player, const Mode& mode) {
    mode.enter();
    auto hasWon = [&, frames = 0]() mutable {
        GameControl* stage = GameControl::Instance.Get();
        bool isLast = stage && SceneControl::IsLastLevel();
        if (IsFighting() && ++frames > 90) {
            if (isLast && stage->BossAlive)
                for (EnemyBehavior* boss : stage->UniqueEnemies()) boss->Stats()->CurrentHP = 0;
            else
                mode.win();
        }
        if (!isLast) return false;
        if (mode.name == "runner") return Player::Instance->TriggerAutoMoveCollider;
        return stage->EndStageFlag || (stage->BossAlive && stage->EnemyDictionary.IsEmpty());
    };
    return player.Until(hasWon, 60);
}

TEST_CASE("Leaving while the last boss's wreck still burns leads to the victory screen") {
    RunFromMenu player;
    REQUIRE(WinRun(player, modes[0]));
    REQUIRE(!GameControl::Instance->EndStageFlag);
    for (const char* button : {QuitButtons[0], QuitButtons[1]})
        player.Tap(button), AdvanceFrames(15);
    CHECK(!Scenes::Find("HomeScreenPopup")->Get<CustomScreen>()->IsOpen());
    for (int frame = 0; frame < 15 * 60 && !VictoryScreen::IsOpen(); ++frame) AdvanceFrame();
    CHECK(VictoryScreen::IsOpen());
}

static std::string Owned() {
    std::string owned =
        Text(PlayerData.Coins, " coins, ", PlayerData.Diamonds, " gems, ", PlayerData.CurrentXP,
             " experience, ", PlayerData.Inventory.size(), " items, won");
    for (auto& chapter : PlayerData.LevelProgress)
        owned += Text(" ", chapter.ChapterIndex, "/", chapter.Level);
    for (int challenge : PlayerData.DailyChallengeVictoryStatus) owned += Text(" ", challenge);
    return owned;
}

TEST_CASE("A win is paid exactly once, however the game ends on the way to the menu") {
    Random chance(3);
    for (const Mode& mode : modes) {
        std::string expected;
        int framesToMenu = 60 * 60;
        for (const char* end : {"none", "killed", "left at once"}) {
            RunFromMenu player;
            Chance().Seed(1);
            REQUIRE(WinRun(player, mode));
            bool isKilled = end == std::string("killed"), isReference = expected.empty();
            int frame = 0, lastFrame = isKilled ? chance.Range(0, framesToMenu) : framesToMenu;
            if (!isKilled && !isReference)
                for (const char* button : QuitButtons) player.Tap(button), AdvanceFrames(15);
            while (frame < lastFrame && !player.IsInMenu())
                player.scriptedPlayer.AdvanceFrame(), ++frame;
            if (isKilled) player.Restart();
            player.GoHome();
            if (isReference) expected = Owned(), framesToMenu = frame;
            INFO(mode.name, ", ", end, " after ", frame, " frames");
            CHECK(Owned() == expected);
        }
    }
}

TEST_CASE("Closing the game before a run is decided wins nothing") {
    for (const Mode& mode : modes) {
        INFO(mode.name);
        RunFromMenu player;
        std::string before = Owned();
        mode.enter();
        player.scriptedPlayer.standsStill = true;
        REQUIRE(player.Until(IsFighting, 60));
        if (mode.name == "chapter") WinLastRoom();
        player.Until([] { return false; }, 5);
        player.Restart();
        player.GoHome();
        CHECK(Owned() == before);
    }
}

TEST_CASE("A hero who falls after the last boss has won only if he is revived") {
    RunFromMenu player;
    std::string before = Owned();
    REQUIRE(WinRun(player, modes[0]));
    bool isRevived = false;
    int frames = 0;
    SUBCASE("he falls while the wreck burns") {}
    SUBCASE("he falls on the way out") {
        frames = 300;
    }
    SUBCASE("he falls and is revived") {
        isRevived = true;
    }
    player.scriptedPlayer.play = [] { return Vector3{}; };
    for (; frames > 0; --frames) player.scriptedPlayer.AdvanceFrame();
    Player::Instance->Stats()->CurrentHP = 0;
    AdvanceFrames(4 * 60);
    if (isRevived) Menu::Tap("ReviveScreen/Panel/Offers/Rune"), AdvanceFrames(10);
    CHECK(Player::Instance->PlayerDied != isRevived);
    player.Restart();
    player.GoHome();
    CHECK((Owned() == before) != isRevived);
}

TEST_CASE("A shot that hits after the win doesn't take it away, even if the player pauses") {
    for (const Mode& mode : modes) {
        if (mode.name != "tower defence" && mode.name != "cart escort") continue;
        INFO(mode.name);
        RunFromMenu player;
        REQUIRE(WinRun(player, mode));
        Player& hero = *Player::Instance;
        hero.LastChance = true;  // used up
        hero.OnTakeDamage(std::make_shared<RangedDamage>(100000, nullptr), nullptr, true);
        AdvanceFrames(5);
        player.Tap(QuitButtons[0]);
        AdvanceFrames(4 * 60);
        player.Tap("PauseScreen/Elements/Window/Buttons/GoOn");
        player.Until([] { return ScreenControl::DefeatOrVictory; }, 5);
        CHECK(VictoryScreen::IsOpen());
    }
}

TEST_CASE("A hero who falls in the exit can't win once his defeat has been shown") {
    RunFromMenu player;
    REQUIRE(WinRun(player, modes[3]));
    Player::Instance->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    player.Tap(QuitButtons[0]);  // before he has reached the end of the exit
    AdvanceFrames(4 * 60);
    player.Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    player.GoHome();
    CHECK(PlayerData.DailyChallengeVictoryStatus.empty());
}

TEST_CASE("A duel that is decided while a player is leaving still shows the result") {
    Together::Plan plan{{"Duel_Ice"}, {}, 30};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& now) {
        if (now.frame == 1) now.scriptedPlayer.play = [] { return Vector3{}; };
        if (now.frame == 410 && now.player == 1) Player::Instance->Stats()->CurrentHP = 0;
        for (int step : {0, 1, 2})
            if (now.frame == 370 + 30 * step) Input::PostTap(QuitButtons[step]);
        if (!ScreenControl::DefeatOrVictory) return;
        now.report = DeathScreen::Instance->IsInitialized ? "lost" : "won";
    };
    CoopRuns runs;
    runs.Add("asked", plan, "Duel_Ice won MenuScene ", "Duel_Ice lost MenuScene ");
}
