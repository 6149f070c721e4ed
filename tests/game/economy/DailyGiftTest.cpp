#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/gifts/NewDailyGiftScreenControl.h"
#include "game/equipment/NotificationManager.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
class ReturningPlayer : public Menu {
public:
    ReturningPlayer() { RestartAndReachMenu(); }
    void RestartAndReachMenu() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(80);
    }
    static std::string Words() {
        return Scenes::Find("DailyGiftScreen")->FindChild("Words")->Get<Label>()->GetText();
    }
    static bool IsReady() { return NotificationManager::Check_HasDailyGift(); }
    size_t Claims() const { return Sent("CLAIM_DAILY_GIFT").size(); }
};
}  // namespace

TEST_CASE(
    "A returning player gets a gift, takes it with any tap, and sees when the next one is due") {
    ReturningPlayer player;
    CHECK(player.Popup() == "DailyGiftScreen");
    int coins = PlayerData.Coins;
    for (int tap = 0; tap < 2; ++tap)
        for (bool isDown : {true, false}) Input::PostTouch(0, {0.5f, 0.02f}, isDown);
    AdvanceFrames(30);
    CHECK(player.Claims() == 1);
    CHECK(PlayerData.Coins == coins + 200);
    AdvanceFrames(60);
    CHECK(player.Popup() == "");
    CHECK(player.Words() == "Next gift in 21H 59M");

    player.Tap("RewardScreen/Screen/Close");
    AdvanceFrames(40);
    player.Tap("WorldScreen/Left/GiftButton");
    AdvanceFrames(20);
    player.Tap("DailyGiftScreen/Days/2");
    AdvanceFrames(30);
    CHECK(player.Claims() == 1);

    player.now += 22 * player.Hour - 1900;  // midnight in a time zone far to the east
    GamesparksData::ServerTime = player.now;
    AdvanceFrames(55);
    CHECK_FALSE(player.IsReady());
    AdvanceFrames(130);
    CHECK(player.IsReady());
    CHECK(player.Words() == "Your gift is ready!");
    player.Tap("DailyGiftScreen/Days/2");
    player.Tap("DailyGiftScreen/Days/2");
    AdvanceFrames(60);
    CHECK(player.Claims() == 2);
}

TEST_CASE("The daily gift does not open by itself before the menu's lessons have reached it") {
    ReturningPlayer player;
    player.Restart();
    ReopenMenuLessons();
    Preferences::Remove("AnimPlayed");  // marks a player who knows the menu
    REQUIRE(player.ReachMenu());
    AdvanceFrames(80);
    CHECK(player.IsReady());
    CHECK(player.Popup() == "");
}

TEST_CASE("A player out of energy first gets the free energy, then the daily gift") {
    ReturningPlayer player;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, PlayerData.Energy, "PLAY", {});
    AdvanceFrames(3);
    player.RestartAndReachMenu();
    CHECK(player.Popup() == "FreeEnergyPopup");
    player.Tap("FreeEnergyPopup/Claim");
    AdvanceFrames(60);
    CHECK(player.Popup() == "");
    player.Tap("RewardScreen/Screen/Close");
    AdvanceFrames(180);
    CHECK(PlayerData.Energy == 20);
    CHECK(player.Popup() == "DailyGiftScreen");
}

TEST_CASE("Between two runs, the daily gift opens by itself only in the second session") {
    for (int session : {2, 3}) {
        ReturningPlayer player;
        player.Restart();
        REQUIRE(player.ReachMenu());
        GameSettings::HasPlayedGame = true;
        Scenes::Load("Arena_Start");
        AdvanceFrames(3);
        PlayerData.Session = session;
        Scenes::Load("MenuScene");
        AdvanceFrames(120);
        CHECK(player.Popup() == (session == 2 ? "DailyGiftScreen" : ""));
        CHECK(player.IsReady());
    }
}

TEST_CASE("A player without a connection can leave the gift for later") {
    ReturningPlayer player;
    player.Tap("DailyGiftScreen/Days/1");
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(30);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(80);
    CHECK(player.Popup() == "");
    CHECK(player.IsReady());
    player.backend->answers["CLAIM_DAILY_GIFT"] = {
        .HasErrors = true, .Errors = {{"ERROR", "NO"}}, .ScriptData = {}};
    player.Tap("WorldScreen/Left/GiftButton");
    AdvanceFrames(20);
    player.Tap("DailyGiftScreen/Days/1");
    AdvanceFrames(60);
    for (bool isDown : {true, false}) Input::PostTouch(0, {0.5f, 0.02f}, isDown);
    AdvanceFrames(20);
    CHECK(player.Popup() == "");
    CHECK(player.IsReady());
}

TEST_CASE("A gift whose claim was cut off by quitting the game is offered again") {
    ReturningPlayer player;
    int coins = PlayerData.Coins;
    player.Tap("DailyGiftScreen/Days/1");
    while (player.Claims() == 0) AdvanceFrame();
    player.RestartAndReachMenu();
    CHECK(PlayerData.Coins == coins);
    CHECK(player.Popup() == "DailyGiftScreen");
}
