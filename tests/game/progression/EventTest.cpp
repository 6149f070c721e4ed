// The events page, from its locks to the prizes.
#include "engine/canvas/Label.h"
#include "game/backend/InternetConnectionCheck.h"
#include "game/menu/ScreenScroll.h"
#include "game/progression/events/CheatsButtonsForAllEvents.h"
#include "game/progression/events/CustomEvent.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuFade.h"
#include "game/stage/VictoryScreen.h"
#include "game/wheels/SpinningWheelUnlock.h"
#include "tests/game/progression/ShortRuns.h"

using GamesparksData::EventParametersGS;
using GamesparksData::PlayerData;

namespace {
class Guest : public ShortRuns {
public:
    Guest() { OpenPage(); }
    static void OpenPage() {
        ScreenScroll::Instance->SwipeOnButtonClickInstant(4);
        AdvanceFrames(40);
    }
    static void Play(const std::string& card) { Tap((card + "/Play").c_str()); }
    static std::string Card(const std::string& name) {  // "Jungle Duo: X1"
        SceneObject* card = Scenes::Find("EventsScreen")->FindChild("Body/List/Content/" + name);
        const char* button = card->FindChild("Play")->IsActive() ? "Play/Text" : "Locked/Text";
        auto text = [&](const char* part) {
            return card->FindChild(part)->Get<Label>()->GetText();
        };
        return Text(text("Name"), ": ", text(button));
    }
    static void AwaitRun() {  // while a partner is searched for
        for (int i = 0; i < 10 * 60 && Scenes::ActiveName() == "MenuScene"; ++i) AdvanceFrame();
        AdvanceFrames(5);
    }
};
struct Starts : Object {
    void Add(int event) { all.push_back(event); }
    std::vector<int> all;
};
}  // namespace

TEST_CASE_FIXTURE(Guest,
                  "An event charges its price when the run begins, and pays once for a win") {
    Starts starts;
    InGameEvents::OnEventStarted.Add(&starts, &Starts::Add);
    auto& rooms = EventParametersGS.at(1).Levels;
    Shorten(rooms);
    rooms[0].EnemyConfiguration = 0;  // without enemies it would be a duel
    int tickets = PlayerData.Tickets, gems = PlayerData.Diamonds;
    backend->isSlow = true;
    for (const char* card : {"JungleDuo", "JungleDuo", "DesertDuo"}) Play(card);
    backend->isSlow = false;
    backend->ReleaseReplies();
    CHECK(Sent("EVENT_PLAY").size() == 1);
    CHECK(starts.all.empty());  // not before a partner is found
    CHECK(PlayerData.Tickets == tickets);
    AwaitRun();
    CHECK(starts.all == std::vector{1});
    CHECK(PlayerData.Tickets == tickets - 1);

    SUBCASE("at once") {
        PlayToMenu();
    }
    SUBCASE("after a restart, if the backend refused at first") {
        backend->failsOnce = true;
        REQUIRE(PlayUntil(&VictoryScreen::IsOpen));
        AdvanceFrames(5);
        CHECK(PlayerData.Diamonds == gems);
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }
    CHECK(PlayerData.Diamonds == gems + 10);
    CHECK(PlayerData.Tickets == tickets - 1);
}

TEST_CASE_FIXTURE(Guest, "A player refused entry to an event goes on as if they had never asked") {
    int tickets = PlayerData.Tickets;
    std::string popup;
    SUBCASE("too few tickets") {
        PlayerData.Tickets = 0;
        popup = "BuyMissingTickets";
    }
    SUBCASE("fewer tickets than expected") {
        backend->answers["EVENT_PLAY"].ScriptData = {{"RESPONSE", false}};
    }
    SUBCASE("an error") {
        backend->failsOnce = true;
    }
    SUBCASE("no connection") {
        InternetConnectionCheck::HasInternet = false;
    }
    Play("JungleDuo");
    CHECK(Popup() == popup);
    CHECK_FALSE(GameSettings::CurrentEvent);
    CHECK(GameSettings::CurrentEventID == -1);
    CHECK_FALSE(GameSettings::HasPlayedGame);

    PopupManager::Instance->HideAllPopups();
    InternetConnectionCheck::HasInternet = true;
    backend->answers.clear();
    PlayerData.Tickets = tickets;
    AdvanceFrames(100);
    Play("JungleDuo");
    CHECK(GameSettings::CurrentEventID == 1);
}

TEST_CASE_FIXTURE(Guest, "A late admission doesn't replace what the player has started meanwhile") {
    backend->isSlow = true;
    Play("JungleDuo");
    SUBCASE("a chapter") {
        MenuFade::Instance->StartFadeIn();
    }
    SUBCASE("another event") {
        CustomEvent::Begin(EventParametersGS.at(2));
    }
    int event = GameSettings::CurrentEventID;
    backend->ReleaseReplies();
    CHECK(GameSettings::CurrentEventID == event);
}

TEST_CASE_FIXTURE(Guest, "An event tapped at midnight begins, not the one of the new day") {
    CHECK(Card("DailyRivals") == "Last Stand: X1");
    backend->isSlow = true;
    now += Day;
    GamesparksData::ServerTime = now;
    AdvanceFrames(2 * 60);  // the new day's event has been requested
    Play("DailyRivals");
    int tapped = Sent("EVENT_PLAY").back()["EVENT_ID"].Int();
    backend->ReleaseReplies();
    CHECK(Card("DailyRivals") != "Last Stand: X1");
    CHECK(GameSettings::CurrentEventID == tapped);
}

TEST_CASE_FIXTURE(Guest,
                  "An event waits for its chapter and its rooms, and the daily event rotates") {
    CHECK(Card("JungleDuo") == "Jungle Duo: X1");
    CHECK(Card("DesertDuo") == "Desert Duo: Reach chapter 2");
    CHECK(Card("DailyRivals") == "Last Stand: X1");
    PlayerData.MapProgress.Chapter = 4;
    for (int event : {3, 5, 7}) EventParametersGS.at(event).Levels = EventParametersGS.at(1).Levels;
    EventParametersGS.at(4).Levels[0].LevelName = "Room_To_Come";
    // The events of the day are 3, 5, 4 and 7 in turn. Event 4 has no rooms yet, so 7 replaces it.
    std::map<std::string, int> seen;
    for (int day = 0; day < 8; ++day) {
        now += Day;
        GamesparksData::ServerTime = now;
        AdvanceFrames(8 * 60);
        ++seen[Card("DailyRivals")];
    }
    CHECK(seen == std::map<std::string, int>{
                      {"Last Stand: X1", 2}, {"Ruin Duel: X200", 2}, {"Ice Duel: X200", 4}});
    CHECK(Card("DesertDuo") == "Desert Duo: Reach chapter 2");

    now += Day;  // during a run: the menu opens again on the next day
    GamesparksData::ServerTime = now;
    Scenes::Load("MenuScene");
    AdvanceFrames(60);
    OpenPage();
    AdvanceFrames(8 * 60);
    CHECK(Card("DailyRivals") == "Ruin Duel: X200");
}

TEST_CASE_FIXTURE(Guest, "Midnight may pass after the events have been loaded, but not yet shown") {
    Restart();
    while (!GamesparksData::DailyEventsGS.contains("DailyRivals")) AdvanceFrame();
    now += Day;
    GamesparksData::ServerTime = now;
    REQUIRE(Scenes::ActiveName() != "MenuScene");
    REQUIRE(ReachMenu());
    OpenPage();
    AdvanceFrames(8 * 60);
    CHECK(Card("DailyRivals") == "Ruin Duel: Reach chapter 2");
}

TEST_CASE_FIXTURE(Guest,
                  "After a cancelled search for a partner, the menu still notices a new day") {
    Play("JungleDuo");
    AdvanceFrames(60);
    Tap("WaitingScreen/Cancel");
    AdvanceFrames(60);
    CHECK(Card("DailyRivals") == "Last Stand: X1");
    CHECK_FALSE(SpinningWheelUnlock::IsUnlocked);
    now += Day;
    GamesparksData::ServerTime = now;
    AdvanceFrames(8 * 60);
    CHECK(Card("DailyRivals") == "Ruin Duel: Reach chapter 2");
    CHECK(SpinningWheelUnlock::IsUnlocked);
}

TEST_CASE_FIXTURE(Guest,
                  "The developer buttons start a run at once, and challenges count for quests") {
    Starts starts;
    InGameEvents::OnChallengeStarted.Add(&starts, &Starts::Add);
    auto& panel = *Scenes::FindFirst<CheatsButtonsForAllEvents>(true);
    panel.OnEventButtonClick(2);
    CHECK(GameSettings::CurrentEvent->ID == 2);
    panel.OnChallengeButtonClick(11);
    CHECK(GameSettings::ChapterToPlayID == 500);
    CHECK_FALSE(GameSettings::CurrentEvent);
    CHECK(starts.all == std::vector{5});
    AdvanceFrames(60);
    CHECK(Scenes::ActiveName() == "Arena_Start");
}

TEST_CASE_FIXTURE(Guest, "A challenge played before an event doesn't affect it") {
    auto& rooms = EventParametersGS.at(1).Levels;
    Shorten(rooms);
    rooms[0].EnemyConfiguration = 0;
    auto& party = GamesparksData::DailyChallengesGS.at(4).LevelSequences;
    for (auto& sequence : party) Shorten(sequence.Levels);
    PopupManager::Instance->ShowPopup("ChallengesPopup");
    AdvanceFrames(40);
    Tap("Cards/4/Enter");
    PlayToMenu();
    int gems = PlayerData.Diamonds;
    CHECK_FALSE(GameSettings::ChallengePlayed);
    OpenPage();
    Play("JungleDuo");
    AwaitRun();
    PlayToMenu();
    CHECK(PlayerData.Diamonds == gems + 10);
}
