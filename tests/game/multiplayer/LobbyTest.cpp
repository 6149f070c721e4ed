// A signed-in player looks for a partner in the menu. Those who come have a hero, but no game.
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/combat/PlayerParameters.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/PlayerItemController.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/LauncherMultiplayer.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/Screens.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/progression/ChallengesPopup.h"
#include "game/services/LocalizationController.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/RunReport.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"
#include "tests/standins/RelayParty.h"

using GamesparksData::PlayerData;

namespace {
class Lobby : public TestSession {
public:
    explicit Lobby(int event = Duo, bool isAwaited = false) : event(event) {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        if (isAwaited) {
            RelayClient& host = Call();
            host.CreateRoom("", RelayParty::DuelFor(event));
            REQUIRE(RunUntil([&] { return host.InRoom(); }));
            SendHero(host);
        }
        Search();
    }
    // As the event's button does it, but for a single room.
    void Search() {
        const GamesparksData::EventParameters& record = GamesparksData::EventParametersGS.at(event);
        GamesparksData::LevelData level = record.Levels[event == Duo ? 1 : 0];
        if (event == Duo) level.LevelName = "Jungle_Clearing";
        level.IsFinalLevel = true;
        constexpr int withoutLevelUps = 3;
        SceneControl::Instance->PrepareRun(
            {.levels = {level}, .frame = 2, .poolTag = "W2_", .levelUps = withoutLevelUps});
        GameSettings::CurrentEvent =
            std::make_shared<const GamesparksData::EventParameters>(record);
        GameSettings::CurrentEventID = event;
        Scenes::FindFirst<LauncherMultiplayer>()->FindMatch();
    }
    // Another player with its hero.
    RelayClient& Invite() {
        RelayClient& client = Call();
        client.JoinRandomRoom(wish, 2);
        REQUIRE(RunUntil([&] { return client.InRoom() && PlayersHere() == 2; }));
        SendHero(client);
        return client;
    }
    RelayClient& Call() {
        guests.push_back(std::make_unique<Guest>(players->Port()));
        Guest& guest = *guests.back();
        RelayClient& client = guest.client;
        guest.onEvent = [this, &client](const RealtimeEvent& told) {
            constexpr int loadLevel = 1, levelLoaded = 2;
            if (told.Code == loadLevel) client.RaiseEvent(levelLoaded, {});
            const Values* called = told.Code == call ? told.Content.As<Values>() : nullptr;
            if (!called || Write(called->at(1)) != "\"SyncPauseLevelLoad\"") return;
            for (const char* answer : answers)
                client.RaiseEvent(call, Values{called->at(0), answer, Values{}});
        };
        client.ApplicationId = players->ApplicationId;
        client.Connect(Text("guest ", guests.size()), "0.0.1", "eu");
        REQUIRE(RunUntil([&] { return client.IsConnectedAndReady(); }));
        return client;
    }
    static void SendHero(RelayClient& client) {
        constexpr int spawn = 25;
        int view = client.LocalActor() * 100000 + 1;
        client.RaiseEvent(spawn,
                          Values{"HeroPuppet", Vector3{4.5f, 0, -5}, Quaternion{}, view, false},
                          {EventReceivers::Others, EventCaching::AddToRoomCache});
    }
    static void GetReady(RelayClient& client) { client.SetPlayerProperties({{"PR", 1}}); }
    // As that one's hero does.
    static void CallHere(RelayClient& client, const char* name, const Values& values = {}) {
        client.RaiseEvent(call, Values{client.LocalActor() * 100000 + 1, name, values});
    }

    template <class Condition>
    bool RunUntil(Condition condition, float seconds = 5) {
        for (int left = int(seconds * 60); left > 0 && !condition(); --left) {
            GameControl::Instance ? hands.AdvanceFrame() : AdvanceFrame();
            for (auto& guest : guests) {
                guest->client.Dispatch();
                guest->client.SendObserved(Values{});  // or he would seem to hang
                guest->client.SendOutgoing();
            }
        }
        return condition();
    }
    void Run(float seconds) {
        RunUntil([] { return false; }, seconds);
    }
    bool ReachFight(float seconds = 5) {
        return RunUntil(
            [] {
                return GameControl::Instance && !GameControl::Instance->EnemyDictionary.IsEmpty();
            },
            seconds);
    }
    RelayClient& BeginWithFriend() {
        REQUIRE(RunUntil([&] { return players->InRoom(); }));
        RelayClient& friendly = Invite();
        GetReady(friendly);
        REQUIRE(ReachFight());
        return friendly;
    }
    bool WinAndGoHome() {
        return RunUntil(VictoryScreen::IsOpen, 90) &&
               RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20);
    }
    int PlayersHere() const { return int(players->Room().Players.size()); }
    static bool IsInMenu() { return Screens::Instance->MainMenu->isInteractable; }
    static int Heroes() {  // also those that wait for their level
        return int(std::ranges::count_if(Scenes::AllObjects(), [](SceneObject* object) {
            return object->IsAlive() && (object->Get<Player>() || object->Get<FakePlayer>());
        }));
    }
    static void Cancel() { OnScreen("Cancel").Get<Button>()->Click(); }
    static SceneObject& OnScreen(const char* part) {
        return *Screens::Instance->WaitingScreen->object->FindChild(part);
    }

    static constexpr int Duo = 1, Duel = 5;
    ScriptedPlayer hands;
    std::vector<std::unique_ptr<Guest>> guests;
    // Of those who come, to somebody who has loaded the level.
    std::vector<const char*> answers = {"SyncPauseLevelLoad", "OtherPlayerReceiveLoadRPC"};

private:
    static constexpr int call = 200;
    int event;
    const RealtimeProperties wish{{"Room_ID", event}};
};
}  // namespace

TEST_CASE("Whoever loses a partner before the match plays with the next one, and wins once") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
    int tickets = PlayerData.Tickets, gems = PlayerData.Diamonds;
    lobby.Invite().LeaveRoom();
    REQUIRE(lobby.RunUntil([&] { return lobby.PlayersHere() == 1; }));
    RelayClient& partner = lobby.Invite();
    lobby.GetReady(partner);
    REQUIRE(lobby.ReachFight());
    CHECK_FALSE(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().size() == 1);
    lobby.CallHere(partner, "ShowVictoryScreen");  // that is not true
    CHECK_FALSE(lobby.RunUntil(VictoryScreen::IsOpen, 0.5f));
    REQUIRE(lobby.WinAndGoHome());
    CHECK(GameSettings::IsSinglePlayer());
    lobby.Run(1);
    CHECK(EquipmentScreen::Instance->itemController->object->Parent());  // the page's own hero
    CHECK(PlayerData.Tickets == tickets - 1);
    CHECK(PlayerData.Diamonds == gems + 10);
}

// As on a bad road, where everything else waits for what was lost.
TEST_CASE("Whoever hears at once that his friend is there and leads on does not wait for him") {
    Lobby lobby;
    lobby.answers.push_back("StartFakeFadeAnim");
    lobby.BeginWithFriend();
    REQUIRE(lobby.RunUntil([] { return GameControl::IsHeld; }));
    CHECK(lobby.RunUntil([] { return !GameControl::IsHeld; }));
}

TEST_CASE("Nothing darkens the result of who loses the connection just then, and he gets home") {
    Lobby lobby;
    lobby.BeginWithFriend();
    GameControl::Instance->KillAllEnemies();
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen, 30));
    GameManagerForMultiplayer::Instance->PartWays();
    CHECK_FALSE(SceneControl::Instance->IsScreenDarkening());
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
}

TEST_CASE("Whoever has closed the result gets home, also when the connection goes just then") {
    Lobby lobby;
    lobby.BeginWithFriend();
    GameControl::Instance->KillAllEnemies();
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen, 30));
    REQUIRE(lobby.RunUntil([] { return SceneControl::Instance->IsScreenDarkening(); }, 20));
    lobby.backend->SetAvailable(false);
    lobby.Run(1);
    lobby.backend->SetAvailable(true);
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 5));
}

TEST_CASE("Whose friend leaves in the very moment in which he could help decides alone") {
    Lobby lobby;
    RelayClient& partner = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    lobby.Run(4);
    lobby.CallHere(partner, "ShowReviveScreen", {1});
    partner.LeaveRoom();
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
}

TEST_CASE("Whose partner goes as the match begins plays alone") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
    RelayClient& partner = lobby.Invite();
    lobby.GetReady(partner);
    lobby.guests[0]->onEvent = [&](const RealtimeEvent&) { partner.LeaveRoom(); };
    REQUIRE(lobby.ReachFight());
    CHECK(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().empty());
}

TEST_CASE("After five seconds without anybody the bot comes along, each time") {
    Lobby lobby;
    for (bool isAgain : {false, true}) {
        CAPTURE(isAgain);
        if (isAgain) lobby.Search();
        CHECK_FALSE(lobby.ReachFight(5));
        REQUIRE(lobby.ReachFight(3));
        CHECK(GameSettings::IsSinglePlayer());
        CHECK(lobby.Heroes() == 1);
        CHECK(FakeCoopPlayer::Instance);
        CHECK_FALSE(lobby.players->IsConnected());
        REQUIRE(lobby.WinAndGoHome());
        lobby.Run(1);
    }
}

TEST_CASE("Who has joined somebody waits for him instead of the bot, and leaves no hero behind") {
    Lobby lobby(Lobby::Duo, true);
    CHECK_FALSE(lobby.ReachFight(8));
    CHECK(lobby.Heroes() == 2);
    SUBCASE("he goes") {
        lobby.guests[0]->client.LeaveRoom();
        REQUIRE(lobby.ReachFight(7));
        CHECK(GameSettings::IsSinglePlayer());
        CHECK(lobby.Heroes() == 1);
    }
    SUBCASE("one goes oneself") {
        Steps::TellPause(true);
        lobby.Run(0.1f);
        CHECK(lobby.Heroes() == 0);
    }
}

TEST_CASE("Nobody waits for ever, whatever becomes of the search") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
    float longest = 7;
    SUBCASE("a partner comes and goes") {
        lobby.Run(4);
        lobby.Invite().LeaveRoom();
        CHECK_FALSE(lobby.ReachFight(4.5f));  // the next one has his time too
    }
    SUBCASE("he goes when both were ready") {
        RelayClient& partner = lobby.Invite();
        lobby.GetReady(partner);
        lobby.Run(0.5f);
        partner.LeaveRoom();
    }
    SUBCASE("his game stands still") {
        lobby.Invite();
        longest = 18;
    }
    SUBCASE("the connection breaks off") {
        lobby.players->Disconnect();
        lobby.Run(5);
    }
    REQUIRE(lobby.ReachFight(longest));
    CHECK(GameSettings::IsSinglePlayer());
    CHECK(lobby.Heroes() == 1);
    CHECK(FakeCoopPlayer::Instance);
}

TEST_CASE("Who comes at the last moment gets a partner or finds nobody, but never a closed game") {
    for (int frames = -6; frames <= 1; ++frames) {
        CAPTURE(frames);
        Lobby lobby;
        RelayClient& guest = lobby.Call();
        int waited = 0;
        lobby.RunUntil([&] { return ++waited == 5 * 60 + frames; }, 10);
        guest.JoinRandomRoom({{"Room_ID", Lobby::Duo}}, 2);
        lobby.RunUntil([&] { return guest.State() != RealtimeState::JoiningRoom; });
        if (guest.InRoom()) lobby.SendHero(guest), lobby.GetReady(guest);
        REQUIRE(lobby.ReachFight());
        CHECK(guest.InRoom() == !GameSettings::IsSinglePlayer());
    }
}

TEST_CASE("Who gives the search up leaves nothing behind, and pays nothing") {
    Lobby lobby;
    int tickets = PlayerData.Tickets;
    SUBCASE("alone in the room") {
        lobby.Run(2);
        Lobby::Cancel();
    }
    SUBCASE("where nobody answers") {
        constexpr int nobodysPort = 9;
        lobby.players->Disconnect();
        RelayClient lost("127.0.0.1", nobodysPort);
        RealtimeService::Instance = &lost;
        lobby.Search();
        lobby.Run(4);
        Lobby::Cancel();
        RealtimeService::Instance = lobby.players.get();
    }
    SUBCASE("by minimising the game, even with a partner") {
        lobby.RunUntil([&] { return lobby.players->InRoom(); });
        lobby.Invite();
        Steps::TellPause(true);
        Steps::TellPause(false);
    }
    CHECK(GameSettings::IsSinglePlayer());
    CHECK_FALSE(GameSettings::CurrentEvent);
    lobby.Run(8);
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK(Lobby::IsInMenu());
    CHECK(lobby.Heroes() == 0);
    CHECK_FALSE(lobby.players->IsConnected());
    CHECK(PlayerData.Tickets == tickets);
    lobby.Search();
    REQUIRE(lobby.ReachFight(8));
    CHECK(lobby.Heroes() == 1);
}

TEST_CASE("A search ends with whatever else begins") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
    const auto& party = GamesparksData::DailyChallengesGS.at(4);  // its ticket was paid for before
    ChallengesPopup::Begin(party.LevelSequences[0].Levels, party);
    lobby.Run(1);
    CHECK(Scenes::ActiveName() == "Arena_Start");
    CHECK_FALSE(lobby.players->IsConnected());
    CHECK(lobby.Heroes() == 1);
}

TEST_CASE("Where players cannot be reached the bot comes as usual") {
    Lobby lobby;
    constexpr int nobodysPort = 9;
    lobby.players->Disconnect();
    RelayClient lost("127.0.0.1", nobodysPort);
    RealtimeService::Instance = &lost;
    CHECK_FALSE(lobby.ReachFight(4));
    CHECK(lobby.ReachFight(4));
    CHECK(lobby.Heroes() == 1);
    RealtimeService::Instance = lobby.players.get();
}

TEST_CASE("A duel needs somebody else, and costs nothing when nobody comes") {
    Lobby lobby(Lobby::Duel);
    int coins = PlayerData.Coins;
    const Label& words = *Lobby::OnScreen("Words").Get<Label>();
    const std::string& end = LocalizationController::GetSingleText("Nobody_There");
    CHECK(lobby.RunUntil([&] { return words.GetText() == end; }, 30));
    lobby.Run(3);
    Lobby::Cancel();
    lobby.Run(1);
    CHECK(Lobby::IsInMenu());
    CHECK(PlayerData.Coins == coins);
    CHECK(lobby.Heroes() == 0);
}

TEST_CASE("A duel costs both players coins, and pays the winner once") {
    Lobby lobby(Lobby::Duel);
    REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
    RunReport::KeepCoins(500);
    RunReport::PayCoins();
    lobby.Run(0.5f);
    int coins = PlayerData.Coins;
    RelayClient& rival = lobby.Invite();
    lobby.GetReady(rival);
    REQUIRE(lobby.RunUntil(
        [] { return GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0; }));
    lobby.Run(5);
    CHECK(PlayerData.Coins == coins - 200);
    lobby.CallHere(rival, "DoOnDeathRPC");
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen));
    SceneObject& video = *VictoryScreen::Instance->object->FindChild("Video");
    CHECK_FALSE(video.Get<CanvasGroup>()->isInteractable);  // two friends would double it by turns
    REQUIRE(lobby.WinAndGoHome());
    lobby.Run(1);
    CHECK(PlayerData.Coins == coins + 180);
}

TEST_CASE("Who has won beside somebody, or against him, is paid though his game is killed") {
    for (int event : {Lobby::Duo, Lobby::Duel}) {
        Lobby lobby(event);
        REQUIRE(lobby.RunUntil([&] { return lobby.players->InRoom(); }));
        RunReport::KeepCoins(500);
        RunReport::PayCoins();
        lobby.Run(0.5f);
        RelayClient& other = lobby.Invite();
        lobby.GetReady(other);
        REQUIRE(lobby.RunUntil(
            [] { return GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0; }));
        lobby.Run(5);
        int coins = PlayerData.Coins, gems = PlayerData.Diamonds;
        if (event == Lobby::Duel)
            lobby.CallHere(other, "DoOnDeathRPC");
        else
            GameControl::Instance->KillAllEnemies();
        REQUIRE(lobby.RunUntil([] { return GameControl::Instance->EndStageFlag; }));
        lobby.Run(0.1f);
        CHECK_FALSE(VictoryScreen::IsOpen());
        coins += GameControl::Instance->CoinsEarned() + (event == Lobby::Duel ? 380 : 0);
        lobby.guests.clear();
        lobby.Restart();
        REQUIRE(lobby.ReachMenu());
        AdvanceFrames(60);
        CHECK(PlayerData.Coins == coins);
        CHECK(PlayerData.Diamonds == gems + (event == Lobby::Duo ? 10 : 0));
        CHECK(PlayerData.CurrentXP == 30);
    }
}

TEST_CASE("Whoever pays for a friend goes on when that one stands, or has the rune back") {
    enum { GetsUp, Leaves, LeavesMeanwhile };
    for (int fate : {GetsUp, Leaves, LeavesMeanwhile}) {
        CAPTURE(fate);
        Lobby lobby;
        RelayClient& fallen = lobby.BeginWithFriend();
        REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
        for (auto [runes, revives] : {std::pair{0, 1}, {1, 0}, {1, 1}}) {
            PlayerData.ReviveRunes = runes;
            PlayerData.RemainingRevives = revives;
            lobby.CallHere(fallen, "SendRequestForRevive");
            lobby.Run(0.5f);
            REQUIRE(ReviveScreen::IsShown() == (runes * revives > 0));  // else he could not help
        }
        for (bool isBack : {false, true}) {  // the other one looks away for a moment
            GameManagerForMultiplayer::Instance->SyncAppFocus(isBack);
            lobby.Run(0.2f);
            CHECK(GameControl::Instance->IsPaused());
        }
        lobby.Run(7);  // he takes his time
        lobby.backend->isSlow = fate == LeavesMeanwhile;
        for (const char* button : {"Panel/Offers/Friend", "Sure/Pay"}) {
            lobby.Run(0.3f);
            Input::PostTap(Text("ReviveScreen/", button));
        }
        lobby.Run(0.5f);
        CHECK(GameControl::Instance->IsPaused());
        fate == GetsUp ? lobby.CallHere(fallen, "HideReviveScreen") : fallen.LeaveRoom();
        lobby.Run(0.5f);
        lobby.backend->isSlow = false;
        lobby.backend->LetAnswersGo();
        lobby.Run(0.5f);
        CHECK_FALSE(GameControl::Instance->IsPaused());
        CHECK(PlayerData.ReviveRunes == (fate == GetsUp ? 0 : 1));
        CHECK(PlayerData.RemainingRevives == (fate == GetsUp ? 0 : 1));
    }
}

// On a bad road the friend's answers come together.
TEST_CASE("Whoever has got up says so, also to a friend who agrees and goes on in one frame") {
    Lobby lobby;
    RelayClient& friendly = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
    Player::Instance->Stats()->CurrentHP = 0;
    REQUIRE(lobby.RunUntil(ReviveScreen::IsShown, 15));
    lobby.Run(0.3f);
    Input::PostTap("ReviveScreen/Panel/Offers/Rune");
    REQUIRE(lobby.RunUntil(Player::IsUp));
    lobby.CallHere(friendly, "SyncBothClickOnRevive");
    lobby.CallHere(friendly, "HideReviveScreen");
    lobby.Run(0.5f);
    CHECK(std::ranges::any_of(lobby.guests[0]->Take(), [](const std::string& heard) {
        return heard.find("HideReviveScreen") != std::string::npos;
    }));
}

TEST_CASE("Whoever has paid for a friend, and falls himself when that one leaves, is asked, too") {
    Lobby lobby;
    RelayClient& fallen = lobby.BeginWithFriend();
    REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
    PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
    lobby.CallHere(fallen, "SendRequestForRevive");
    for (const char* button : {"Panel/Offers/Friend", "Sure/Pay"}) {
        lobby.Run(0.5f);
        Input::PostTap(Text("ReviveScreen/", button));
    }
    lobby.Run(0.5f);
    Player::Instance->Stats()->CurrentHP = 0;
    GameControl::Instance->DoOnDeath();
    fallen.LeaveRoom();
    CHECK(lobby.RunUntil([] { return ScreenControl::DefeatOrVictory; }, 20));
}

TEST_CASE("Whoever is down reads that his friend is asked, if that takes a while") {
    Lobby lobby;
    lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    CHECK(lobby.RunUntil([] {
        const SceneObject* words =
            FlashTextControl::Instance->object->FindChild("Surface/SmallWords");
        return words->Get<CanvasGroup>()->opacity == 1 &&
               words->Get<Label>()->GetText() == "Waiting for your friend...";
    }));
    CHECK_FALSE(ScreenControl::DefeatOrVictory);
}

TEST_CASE("Nobody lies there for ever whose friend leaves while he decides about him") {
    Lobby lobby;
    RelayClient& friendly = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    lobby.Run(4);
    lobby.CallHere(friendly, "ShowReviveScreen", {1});
    REQUIRE(lobby.RunUntil(ReviveScreen::IsShown));
    lobby.Run(11);  // his answer may be on a slow road
    CHECK_FALSE(ScreenControl::DefeatOrVictory);
    friendly.LeaveRoom();
    CHECK(lobby.RunUntil([] { return ScreenControl::DefeatOrVictory; }, 15));
}

TEST_CASE("Whoever falls in the very frame in which his friend's question comes is asked, too") {
    for (bool asksForHelp : {false, true}) {
        CAPTURE(asksForHelp);
        Lobby lobby;
        lobby.BeginWithFriend();
        REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
        PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
        Player::Instance->Stats()->CurrentHP = 0;
        PlayerObservable& fallen = *Scenes::FindFirst<FakePlayer>()->PlayerObservable;
        asksForHelp ? fallen.SendRequestForRevive() : fallen.ShowReviveScreen(0);
        lobby.Run(0.5f);
        fallen.HideReviveScreen();
        const SceneObject* rune = ReviveScreen::Instance->object->FindChild("Panel/Offers/Rune");
        CHECK(lobby.RunUntil([&] { return ReviveScreen::IsShown() && rune->IsActive(); }));
    }
}
