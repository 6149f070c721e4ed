// What players get by waiting: energy, tickets and chest keys.
#include "engine/Describe.h"
#include "engine/Steps.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/gifts/CrateRewardTimer.h"
#include "game/economy/gifts/TimeReward.h"
#include "game/services/Timer.h"
#include "tests/TestDisk.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::GameSettingsGS;
using GamesparksData::PlayerData;

TEST_CASE("A countdown shows its two largest units, and never 60 seconds") {
    struct {
        Timer left;
        const char* text;
    } const cases[] = {{{1, 23, 59, 59.9f}, "1D 23H"},
                       {{0, 25, 1, 0}, "25H 1M"},
                       {{0, 0, 59, 59.9f}, "59M 59S"},
                       {{0, 0, 0, 42.6f}, "42S "},
                       {{0, 0, 0, 0.9f}, ""}};
    for (auto& [left, text] : cases) CHECK(left.LargestUnits() == text);
}

TEST_CASE("A free key is requested once when its time is up, or when the connection is back") {
    Menu menu;
    GameSettingsGS.CommonCrateRewardInHours = 4;
    int64_t& start = PlayerData.CommonCrateRewardTimerStarted;
    int64_t now = GamesparksData::ServerTime;
    auto createTimer = [&](int64_t newStart) {
        start = newStart;
        SceneObject* created = Create(TemplateNamed("FreeKeyTimer"), Scenes::Find("Canvas"));
        menu.backend->exchanges.clear();
        AdvanceFrames(3);
        return created;
    };
    auto textOf = [](SceneObject* timer) {
        return timer->FindChild("Time")->IsActive()
                   ? timer->FindChild("Time/Text")->Get<Label>()->GetText()
                   : "";
    };
    CHECK(textOf(createTimer(-1)) == "");
    CHECK(textOf(createTimer(now - menu.Hour - 2500)) == "Free in 2H 59M");

    SceneObject* timer = createTimer(now - 4 * menu.Hour + 30'400);
    CHECK(textOf(timer) == "Free in 29S ");
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(30 * 60);
    CHECK(menu.Sent("DT_CREDIT_CRATE_KEY").empty());
    timer->Destroy();  // the menu closes and opens again
    timer = createTimer(start);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(5);
    CHECK(menu.Sent("DT_CREDIT_CRATE_KEY").size() == 1);
    start = now - 5 * menu.Hour;
    timer->Get<CrateRewardTimer>()->InitializeTimer();
    AdvanceFrames(5);
    CHECK(menu.Sent("DT_CREDIT_CRATE_KEY").size() == 1);
}

TEST_CASE("Chest timers also run in the background, and a badge announces a free chest") {
    Menu menu;
    auto returnAfter = [&](int64_t time) {
        Steps::NotifyPause(true);
        menu.now += time;
        Steps::NotifyPause(false);
        AdvanceFrames(5);
    };
    returnAfter(2 * menu.Hour);
    auto left = [](const char* chest) {
        SceneObject* card =
            Scenes::Find("ShopScreen")->FindChild(Text("Body/List/Content/", chest));
        return card->FindChild("Timer/Time/Text")->Get<Label>()->GetText();
    };
    CHECK(left("Crates/Single/Common") == "Free in 1H 59M");
    CHECK(left("Crates/Single/Epic") == "Free in 21H 59M");
    InternetConnectionCheck::HasInternet = false;
    returnAfter(menu.Hour);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(5);
    CHECK(left("Crates/Single/Epic") == "Free in 20H 59M");
    const SceneObject* badge = Scenes::Find("Navigation")->FindChild("Row/Shop/News/Badge");
    CHECK_FALSE(badge->IsActive());
    returnAfter(2 * menu.Hour);
    CHECK(badge->IsActive());
}

TEST_CASE("Energy spent from a full supply in the menu begins to refill at once") {
    Menu menu;
    CHECK(EnergyTimeReward::TimeLeft() == "");
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 5, "SPINNING_WHEEL_MENU",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(5);
    CHECK(EnergyTimeReward::TimeLeft() == "02 : 59");
}

TEST_CASE("Energy due while offline arrives on reconnecting, and the next point starts to count") {
    Menu menu;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 5, "PLAY",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(3);
    int energy = PlayerData.Energy;
    Steps::NotifyPause(true);
    menu.now += 3 * 60'000 - 4000;
    Steps::NotifyPause(false);
    AdvanceFrames(3);
    menu.now += 4000;
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(5 * 60);
    CHECK(PlayerData.Energy == energy);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(10);
    CHECK(PlayerData.Energy == energy + 1);
    CHECK(EnergyTimeReward::TimeLeft() == "02 : 59");
}

TEST_CASE("Energy refilled in the background arrives even if the menu has closed meanwhile") {
    Menu menu;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 5, "PLAY",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(3);
    int energy = PlayerData.Energy;
    InternetConnectionCheck::HasInternet = false;
    Steps::NotifyPause(true);
    menu.now += 7 * 60'000;
    Steps::NotifyPause(false);
    Scenes::Load("NewMapScene");
    AdvanceFrames(5);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(5);
    CHECK(PlayerData.Energy == energy + 2);
}

TEST_CASE("Countdowns begin on reconnecting if the connection was lost as something was spent") {
    Menu menu;
    const auto apply = GamesparksData::UserData::CreditDebitCurrencyResponse;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 5, "SPINNING_WHEEL_MENU", apply);
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Ticket, 1, "CHALLENGE_PURCHASE", apply);
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(5);
    InternetConnectionCheck::HasInternet = true;
    AdvanceFrames(5);
    CHECK(EnergyTimeReward::TimeLeft() == "02 : 59");
    CHECK(TicketTimeReward::TimeLeft() == "11H 59M");
}

TEST_CASE("Countdowns are right after the player has left the game to make room on a full disk") {
    Menu menu;
    TestDisk disk(menu.folder);
    auto pay = [](CurrencyType currency, int amount) {
        GamesparksCommonRequests::DebitCurrency(
            currency, amount, "PLAY", GamesparksData::UserData::CreditDebitCurrencyResponse);
    };
    pay(CurrencyType::Ticket, 1);
    pay(CurrencyType::Energy, 7);
    AdvanceFrames(5);
    disk.isFull = true;
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Coins, 50, "LEVEL_END", {});
    AdvanceFrames(5);
    Steps::NotifyPause(true);
    menu.now += 2 * menu.Hour;
    Steps::NotifyPause(false);
    AdvanceFrames(5);
    pay(CurrencyType::Energy, 5);  // which has refilled meanwhile
    disk.isFull = false;
    AdvanceFrames(130);
    CHECK(TicketTimeReward::TimeLeft() == "9H 59M");
    CHECK(EnergyTimeReward::TimeLeft() == "02 : 58");
}

TEST_CASE("Where tickets are spent, players see when the next one comes") {
    Menu menu;
    auto timeLeft = [](const char* page, const char* tickets) {
        return Scenes::Find(page)->FindChild(tickets)->FindChild("Timer")->Get<Label>()->GetText();
    };
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Ticket, 1, "CHALLENGE_PURCHASE", {});
    for (const char* left : {"11H 59M", "59M 59S"}) {
        Steps::NotifyPause(false);
        AdvanceFrames(5);
        CHECK(timeLeft("EventsScreen", "Body/Tickets") == left);
        CHECK(timeLeft("ChallengesPopup", "Tickets") == left);
        menu.now += 11 * menu.Hour;
    }
    GamesparksCommonRequests::CreditCurrency(CurrencyType::Ticket, 1, "DAILY_QUEST",
                                             GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(5);
    CHECK(timeLeft("EventsScreen", "Body/Tickets") == "");
}
