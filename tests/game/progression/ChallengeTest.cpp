// The daily challenges, from the ticket to the prize.
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/progression/ChallengeGroup.h"
#include "game/progression/ChallengesPopup.h"
#include "game/services/InGameEvents.h"
#include "tests/game/progression/ShortRuns.h"

using GamesparksData::PlayerData;

namespace {
struct Starts : Object {
    void Add(int challenge) { all.push_back(challenge); }
    std::vector<int> all;
};

class Challenger : public ShortRuns {
public:
    static void Open() {
        PopupManager::Instance->ShowPopup("ChallengesPopup");
        AdvanceFrames(40);
    }
    static void Enter(int challenge) { Tap(Text("Cards/", challenge, "/Enter").c_str()); }
    static std::string Card(int challenge) {  // "2/3 Gem 5"
        SceneObject* card = Scenes::Find("ChallengesPopup")->FindChild(Text("Cards/", challenge));
        if (card->FindChild("Locked")->IsActive()) return "locked";
        auto text = [&](const char* part) {
            return card->FindChild(part)->Get<Label>()->GetText();
        };
        return Text(text("Enter/Text"), " ",
                    card->FindChild("Back/Prize/Icon")->Get<Image>()->sprite.name, " ",
                    text("Back/Prize/Amount"));
    }
    static int Blueprints() {
        int count = 0;
        for (auto& stack : PlayerData.Scrolls) count += stack.Count;
        return count;
    }
    static void ShortenAll(int challenge) {
        for (auto& rooms : GamesparksData::DailyChallengesGS.at(challenge).LevelSequences)
            Shorten(rooms.Levels);
    }
};
}  // namespace

TEST_CASE_FIXTURE(Challenger,
                  "A ticket buys three plays of a challenge, whose first daily win pays more") {
    Starts starts;
    InGameEvents::OnChallengeStarted.Add(&starts, &Starts::Add);
    GameSettings::CurrentEvent = std::make_shared<GamesparksData::EventParameters>();
    int tickets = PlayerData.Tickets, chapter = GameSettings::ChapterToPlayID;
    ShortenAll(4);
    GamesparksData::DailyChallengesGS.at(1).LevelSequences.back().Levels[0].LevelName = "To come";
    Open();
    CHECK(Card(1) == "locked");
    CHECK(Card(4) == "Enter Gem 5");
    Scenes::FindFirst<ChallengesPopup>()->OnButtonClick(1);
    Enter(4);
    Enter(3);  // ignored, as the first one is being paid for
    CHECK(PlayerData.Tickets == tickets - 1);
    int gems = PlayerData.Diamonds;
    AdvanceFrames(60);
    CHECK(GameSettings::ChapterToPlayID == 400);
    CHECK_FALSE(GameSettings::CurrentEvent);
    PlayToMenu();
    CHECK(GameSettings::ChapterToPlayID == chapter);
    CHECK(PlayerData.Diamonds == gems + 5);

    Open();
    CHECK(Card(4) == "2/3 Blueprint 3");
    int blueprints = Blueprints();
    Enter(4);
    PlayToMenu();
    CHECK(PlayerData.Diamonds == gems + 5);
    CHECK(Blueprints() == blueprints + 3);

    Open();
    Enter(4);
    PlayToMenu(true);
    CHECK(Blueprints() == blueprints + 3);
    Open();
    CHECK(Card(4) == "Enter Blueprint 3");
    CHECK(PlayerData.Tickets == tickets - 1);
    Enter(4);
    CHECK(PlayerData.Tickets == tickets - 2);
    AdvanceFrames(60);
    CHECK(starts.all == std::vector{4, 4, 4, 4});
}

TEST_CASE_FIXTURE(Challenger, "Challenges that have no rooms today are shown as locked") {
    for (auto& [id, challenge] : GamesparksData::DailyChallengesGS)
        for (auto& rooms : challenge.LevelSequences) rooms.IsSequenceActive = false;
    Open();
    for (auto& [id, challenge] : GamesparksData::DailyChallengesGS) CHECK(Card(id) == "locked");
}

TEST_CASE_FIXTURE(Challenger, "The day's plays and wins are reset at midnight") {
    PlayerData.DailyChallengeStatus = {{3, 2}};
    PlayerData.DailyChallengeVictoryStatus = {3};
    PlayerData.DailyChallengeTimer = GamesparksData::ServerTime;
    Open();
    CHECK(Card(3) == "2/3 Blueprint 3");
    GamesparksData::ServerTime += Day;
    AdvanceFrames(3);
    CHECK(Card(3) == "Enter Gem 5");
    PopupManager::Instance->HideAllPopups();
    Open();
    CHECK(Sent("RESET_DAILY_CHALLENGES").size() == 1);
}

TEST_CASE_FIXTURE(Challenger,
                  "A ticket that is being paid at midnight buys a play of the new day") {
    ShortenAll(4);
    Open();
    for (int play = 0; play < 3; ++play) {
        Enter(4);
        PlayToMenu(true);
        Open();
    }
    backend->isSlow = true;
    Enter(4);
    GamesparksData::ServerTime = now += Day;
    AdvanceFrames(3);
    backend->isSlow = false;
    backend->ReleaseReplies();
    AdvanceFrames(60);
    CHECK(Scenes::ActiveName() != "MenuScene");
}

TEST_CASE_FIXTURE(Challenger, "The rooms change at midnight, without a restart") {
    auto weather = [] { return ChallengeGroup::RoomsOf(1)->Levels[0].WeatherID; };
    Open();
    for (bool staysOpen : {false, true}) {
        CAPTURE(staysOpen);
        std::string before = weather();
        if (!staysOpen) PopupManager::Instance->HideAllPopups();
        now += Day;
        GamesparksData::ServerTime = now;
        staysOpen ? AdvanceFrames(40) : Open();
        CHECK(weather() != before);
    }
}

TEST_CASE_FIXTURE(Challenger,
                  "A player who can't enter a challenge stays in the menu, and can try again") {
    int tickets = PlayerData.Tickets;
    Open();
    SUBCASE("no ticket") {
        PlayerData.Tickets = 0;
        Enter(3);
        CHECK(Popup() == "BuyMissingTickets");
        CHECK(Sent("DEBIT_CURRENCY").empty());
        PopupManager::Instance->HidePopup("BuyMissingTickets");
        PlayerData.Tickets = tickets;
    }
    SUBCASE("refused") {
        backend->failsOnce = true;
        Enter(3);
        CHECK(Popup() == "ChallengesPopup");
        Enter(3);  // now the ticket is paid, but the play is refused
    }
    SUBCASE("no connection after the ticket was paid") {
        backend->isSlow = true;
        Enter(3);
        backend->isSlow = false;
        backend->SetAvailable(false);
        AdvanceFrames(2);
        backend->ReleaseReplies();
        AdvanceFrames(60);
        backend->SetAvailable(true);
        AdvanceFrames(120);
        Open();
    }
    CHECK(Scenes::ActiveName() == "MenuScene");
    AdvanceFrames(40);
    Enter(3);
    AdvanceFrames(60);
    CHECK(Scenes::ActiveName() == "Arena_Start");
}
