// Whoever has won keeps his prize, also when he leaves before he has seen it.
#include "engine/Steps.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/level/WaveControl.h"
#include "game/modes/cart/Cart.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/multiplayer/bot/BotPartner.h"
#include "game/progression/events/CustomEvent.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/MenuButton.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/modes/RunFromMenu.h"
#include "tests/game/multiplayer/RunsTogether.h"

using GamesparksData::PlayerData;

namespace {
constexpr const char* WayHome[] = {"GameHUD/PauseButton",
                                   "PauseScreen/Elements/Window/Buttons/HomeButton",
                                   "HomeScreenPopup/Window/Leave"};

struct Game {
    std::string name;
    int prize;  // gems or items
    std::function<void()> enter, win;
    bool hasExit = false;  // whoever walks out has won
};

void EnterChallenge(int number) {
    RunFromMenu::EnterChallenge(number, 0, [] { return bool(Player::Instance); });
}
void WinLastRoom() {
    if (!SceneControl::IsLastLevel()) {
        SceneControl::CurrentScene = SceneControl::LevelCount() - 1;
        return SceneControl::Instance->LoadScene();
    }
    GameControl::Instance->KillAllEnemies();
}
void ReachGate() {
    Player::Instance->object->SetPosition({5.5f, 0, 8});
}

const Game games[] = {
    {"chapter", 0, [] { Menu::PressPlay(); }, WinLastRoom, true},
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
         for (EnemyBehavior* boss : GameControl::Instance->WholeEnemies())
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

TEST_CASE("Whoever has won and leaves sees what it brings, and gets it once") {
    bool closesGame = false;
    SUBCASE("for the menu") {}
    SUBCASE("for good, so that it is there at the next start") {
        closesGame = true;
    }
    for (const Game& game : games) {
        INFO(game.name);
        RunFromMenu player;
        auto worth = [] { return PlayerData.Diamonds + int(PlayerData.Inventory.size()); };
        int before = worth(), coins = PlayerData.Coins;
        game.enter();
        auto hasWon = [&, frames = 0]() mutable {
            if (IsFighting() && ++frames > 90) game.win();
            return game.hasExit ? SceneControl::IsLastLevel() && Player::Instance &&
                                      Player::Instance->TriggerAutoMoveCollider
                                : GameControl::Instance && GameControl::Instance->EndStageFlag;
        };
        REQUIRE(player.Until(hasWon, 60));
        if (closesGame) {
            MenuButton::FinishDecidedRun();
            Steps::TellQuit();
            coins += GameControl::Instance->CoinsCollected;
            player.Restart();
        } else {
            for (const char* button : WayHome) {
                player.Tap(button);
                AdvanceFrames(15);
            }
            REQUIRE(player.Until(VictoryScreen::IsOpen, 5));
            AdvanceFrames(60);  // they are counted
            coins += GameControl::Instance->CoinsCollected;
        }
        player.GoHome();
        CHECK(worth() == before + game.prize);
        CHECK(PlayerData.Coins == coins);
    }
}

TEST_CASE("Who has long been asked whether to leave a duel sees its result once it is decided") {
    Together::Plan plan{{"Duel_Ice"}, {}, 30};
    plan.isPlayed = true;
    plan.turn = [](Together::Turn& now) {
        if (now.frame == 1) now.hands.play = [] { return Vector3{}; };
        if (now.frame == 410 && now.player == 1) Player::Instance->Stats()->CurrentHP = 0;
        for (int step : {0, 1, 2})
            if (now.frame == 370 + 30 * step) Input::PostTap(WayHome[step]);
        if (!ScreenControl::DefeatOrVictory) return;
        now.told = DeathScreen::Instance->IsInitialized ? "lost" : "won";
    };
    RunsTogether runs;
    runs.Add("asked", plan, "Duel_Ice won MenuScene ", "Duel_Ice lost MenuScene ");
}
