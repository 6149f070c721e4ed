// The runner, from its challenge card to the prize.
#include "tests/game/modes/RunnerPlayer.h"

#include "game/combat/PlayerParameters.h"
#include "game/progression/ChallengesPopup.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/modes/RunFromMenu.h"

using GamesparksData::PlayerData;

namespace {
class Runner : public RunFromMenu {
public:
    static void Enter(size_t day = 0) {
        EnterChallenge(2, day, [] { return Player::Instance && Player::Instance->HasStarted(); });
        AdvanceFrames(2);
    }
    static PlayerParameters& Hero() { return *Player::Instance->Stats(); }
    static void WaitForGo() {
        AdvanceFrames(70);
        while (GameControl::Instance->IsPaused()) AdvanceFrame();
    }
};
}  // namespace

TEST_CASE_FIXTURE(Runner, "A player who watches the traps reaches the gate, and is paid once") {
    size_t day = EachDay();
    int gems = PlayerData.Diamonds;
    Enter(day);
    scriptedPlayer.reaction = 15;
    scriptedPlayer.play = [runner = std::make_shared<RunnerPlayer>(15)] {
        return runner->DodgeTraps();
    };
    REQUIRE(Until(VictoryScreen::IsOpen));
    GoHome();
    CHECK(PlayerData.Diamonds == gems + 5);
    REQUIRE(Sent("DAILY_CHALLENGE_WON").size() == 1);
    CHECK(Sent("DAILY_CHALLENGE_WON")[0]["CHALLENGE_ID"].Int() == 2);
}

TEST_CASE_FIXTURE(Runner,
                  "All players run with the same health and one life, and choose no skills") {
    PlayerData.AcquiredTalents = {{{}, 1, Talents::MaxHP, 9}, {{}, 9, Talents::Glory, 3}};
    PlayerData.ReviveRunes = 5;
    for (int run = 0; run < 2; ++run) {
        Enter();
        CHECK(Hero().CurrentHP == 1000);
        CHECK(Hero().MaxHealth == 1000);
        WaitForGo();
        AdvanceFrames(90);
        CHECK_FALSE(ScreenControl::Instance->HasOpenQuestion());
        Hero().CurrentHP = 0;
        CHECK(Until([] { return DeathScreen::Instance->IsInitialized; }, 10));
        CHECK_FALSE(ReviveScreen::IsShown());
        GoHome();
        CHECK(PlayerData.RemainingRevives == 1);
    }
    CHECK(Sent("DAILY_CHALLENGE_WON").empty());
}

TEST_CASE_FIXTURE(Runner, "The run never starts before the countdown, not even after a pause") {
    Enter();
    AdvanceFrames(20);  // the fade is over
    Tap("GameHUD/PauseButton");
    AdvanceFrames(3 * 60);
    Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    CHECK_FALSE(GameControl::Instance->IsPaused());
    AdvanceFrames(60);
    CHECK(GameControl::Instance->IsPaused());
    CHECK(Until([] { return !GameControl::Instance->IsPaused(); }, 5));
}

TEST_CASE_FIXTURE(Runner,
                  "The traps keep the same rhythm from the start, whenever the game is paused") {
    auto playSome = [](int pause) {
        Enter(2);
        WaitForGo();
        AdvanceFrames(100);
        GameControl::Instance->GamePause = GamePause::YES;
        AdvanceFrames(pause);
        GameControl::Instance->GamePause = GamePause::NO;
        AdvanceFrames(100);
        std::string beat;
        for (Saw* saw : Scenes::FindAll<Saw>())
            beat += Text(int(saw->object->Position().z * 100), " ");
        for (SpikeMoving* trap : Scenes::FindAll<SpikeMoving>())
            beat += Text(int(trap->Spikes->LocalPosition().y * 100), " ");
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(60);
        return beat;
    };
    std::string beat = playSome(0);
    CHECK(playSome(47) == beat);
}

TEST_CASE_FIXTURE(Runner, "Every kind of prize is shown with the amount promised on its card") {
    Enter();
    GameControl& stage = *GameControl::Instance;
    auto shown = [&](GenericRewardType kind, int amount) {
        GameSettings::RewardToGive.RewardType = kind;
        GameSettings::RewardToGive.Amount = amount;
        GameControl::Prize prize = stage.PrizeFor(0);
        return prize.shown.empty() ? Text(prize.coins) : prize.shown.at(0).ValueText;
    };
    CHECK(shown(GenericRewardType::ReviveRune, 2) == "x2");
    CHECK(shown(GenericRewardType::Ticket, 3) == "x3");
    CHECK(shown(GenericRewardType::Blueprint, 9) == "x9");
    CHECK(shown(GenericRewardType::Coin, 70) == "70");
}
