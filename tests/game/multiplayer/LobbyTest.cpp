// A signed-in player looks for a partner in the menu. Those who join have a hero, but run no game.
#include "engine/Random.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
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
#include "game/skills/ExperienceLevelController.h"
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
    explicit Lobby(int event = Duo, bool isHostWaiting = false) : event(event) {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        if (isHostWaiting) {
            RelayClient& host = ConnectGuest();
            host.CreateRoom("", RelayParty::DuelOptions(event));
            REQUIRE(RunUntil([&] { return host.InRoom(); }));
            SendHero(host);
        }
        Search();
    }
    // Searches as the event's button does, but for a run of a single room.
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
    // Another player joins with a hero.
    RelayClient& Invite() {
        RelayClient& client = ConnectGuest();
        client.JoinRandomRoom(wantedRun, 2);
        REQUIRE(RunUntil([&] { return client.InRoom() && PlayersHere() == 2; }));
        SendHero(client);
        return client;
    }
    RelayClient& ConnectGuest() {
        guests.push_back(std::make_unique<Guest>(relay->Port()));
        Guest& guest = *guests.back();
        RelayClient& client = guest.client;
        guest.onEvent = [this, &client](const RealtimeEvent& received) {
            constexpr int loadLevel = 1, levelLoaded = 2;
            if (received.Code == loadLevel) client.RaiseEvent(levelLoaded, {});
            const Values* called =
                received.Code == remoteCall ? received.Content.As<Values>() : nullptr;
            if (!called || Write(called->at(1)) != "\"SyncPauseLevelLoad\"") return;
            for (const char* answer : answers)
                client.RaiseEvent(remoteCall, Values{called->at(0), answer, Values{}});
        };
        client.ApplicationId = relay->ApplicationId;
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
    // As if that player's hero made the call.
    static void CallFromGuest(RelayClient& client, const char* name, const Values& values = {}) {
        client.RaiseEvent(remoteCall, Values{client.LocalActor() * 100000 + 1, name, values});
    }

    template <class Condition>
    bool RunUntil(Condition condition, float seconds = 5) {
        for (int left = int(seconds * 60); left > 0 && !condition(); --left) {
            GameControl::Instance ? scriptedPlayer.AdvanceFrame() : AdvanceFrame();
            for (auto& guest : guests) {
                guest->client.Dispatch();
                guest->client.SendObserved(Values{});  // or the guest would seem to hang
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
        REQUIRE(RunUntil([&] { return relay->InRoom(); }));
        RelayClient& friendly = Invite();
        GetReady(friendly);
        REQUIRE(ReachFight());
        return friendly;
    }
    bool WinAndGoHome() {
        return RunUntil(VictoryScreen::IsOpen, 90) &&
               RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20);
    }
    int PlayersHere() const { return int(relay->Room().Players.size()); }
    static bool IsInMenu() {
        const CanvasGroup& menu = *Screens::Instance->MainMenu;
        return menu.object->IsActive() && menu.isInteractable;
    }
    static std::string PictureOfPartner() {
        SceneObject* platform = Screens::Instance->WaitingScreen->object->FindChild("Arrived");
        return platform->FindChild("Hero")->Get<Image>()->texture;
    }
    static int Heroes() {  // including those still waiting for their level
        return int(std::ranges::count_if(Scenes::AllObjects(), [](SceneObject* object) {
            return object->IsAlive() && (object->Get<Player>() || object->Get<FakePlayer>());
        }));
    }
    static void Cancel() { OnScreen("Cancel").Get<Button>()->Click(); }
    static SceneObject& OnScreen(const char* part) {
        return *Screens::Instance->WaitingScreen->object->FindChild(part);
    }

    static constexpr int Duo = 1, Duel = 5;
    ScriptedPlayer scriptedPlayer;
    std::vector<std::unique_ptr<Guest>> guests;
    // What guests answer once this game has loaded the level.
    std::vector<const char*> answers = {"SyncPauseLevelLoad", "OtherPlayerReceiveLoadRPC"};

private:
    static constexpr int remoteCall = 200;
    int event;
    const RealtimeProperties wantedRun{{"Room_ID", event}};
};
}  // namespace

TEST_CASE("After a partner has left before the match, the win with the next one is paid once") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
    int tickets = PlayerData.Tickets, gems = PlayerData.Diamonds;
    lobby.Invite().LeaveRoom();
    REQUIRE(lobby.RunUntil([&] { return lobby.PlayersHere() == 1; }));
    RelayClient& partner = lobby.Invite();
    lobby.GetReady(partner);
    REQUIRE(lobby.ReachFight());
    CHECK_FALSE(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().size() == 1);
    lobby.CallFromGuest(partner, "ShowVictoryScreen");  // a false claim
    CHECK_FALSE(lobby.RunUntil(VictoryScreen::IsOpen, 0.5f));
    REQUIRE(lobby.WinAndGoHome());
    CHECK(GameSettings::IsSinglePlayer());
    lobby.Run(1);
    CHECK(EquipmentScreen::Instance->itemController->object->Parent());  // the page keeps its hero
    CHECK(PlayerData.Tickets == tickets - 1);
    CHECK(PlayerData.Diamonds == gems + 10);
}

// As on a bad connection, where a lost packet holds up all messages after it.
TEST_CASE("A friend who arrives and moves on in the same moment doesn't hold up the game") {
    Lobby lobby;
    lobby.answers.push_back("StartFakeFadeAnim");
    lobby.BeginWithFriend();
    REQUIRE(lobby.RunUntil([] { return GameControl::IsHeld; }));
    CHECK(lobby.RunUntil([] { return !GameControl::IsHeld; }));
}

TEST_CASE("Losing the connection doesn't cover the result, and the player gets home") {
    Lobby lobby;
    lobby.BeginWithFriend();
    GameControl::Instance->KillAllEnemies();
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen, 30));
    GameManagerForMultiplayer::Instance->PartWays();
    CHECK_FALSE(SceneControl::Instance->IsScreenDarkening());
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
}

TEST_CASE("A player who has closed the result gets home, even if the connection breaks") {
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

TEST_CASE("A player left alone while choosing a skill in the last exit still sees the victory") {
    Lobby lobby;
    RelayClient& partner = lobby.BeginWithFriend();
    GameControl::Instance->KillAllEnemies();
    REQUIRE(lobby.RunUntil([] { return Player::Instance->TriggerAutoMoveCollider; }, 30));
    ExperienceLevelController::Instance->LevelUpCounter = 1;  // a reward wheel may bring one
    ExperienceLevelController::Instance->ShowLevelUpScreen();
    REQUIRE(
        lobby.RunUntil([] { return NewLevelUpScreenRegular::Instance->SkillSelectedByPlayer; }));
    partner.LeaveRoom();
    CHECK(lobby.WinAndGoHome());
}

TEST_CASE("A downed player isn't stuck if the friend leaves while about to help") {
    Lobby lobby;
    RelayClient& partner = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    lobby.Run(4);
    lobby.CallFromGuest(partner, "ShowReviveScreen", {1});
    partner.LeaveRoom();
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
}

TEST_CASE("If the partner leaves as the match begins, the player goes on alone") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
    RelayClient& partner = lobby.Invite();
    lobby.GetReady(partner);
    lobby.guests[0]->onEvent = [&](const RealtimeEvent&) { partner.LeaveRoom(); };
    REQUIRE(lobby.ReachFight());
    CHECK(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().empty());
}

TEST_CASE("After five seconds without a partner a bot joins, every time") {
    Lobby lobby;
    for (bool isRepeat : {false, true}) {
        CAPTURE(isRepeat);
        if (isRepeat) lobby.Search();
        CHECK_FALSE(lobby.ReachFight(5));
        lobby.Run(0.2f);
        std::string announced = Lobby::PictureOfPartner();
        Chance().Seed(1);  // would draw another bot
        REQUIRE(lobby.ReachFight(3));
        CHECK(GameSettings::IsSinglePlayer());
        CHECK(lobby.Heroes() == 1);
        REQUIRE(FakeCoopPlayer::Instance);
        CHECK(FakeCoopPlayer::Instance->object->name == announced + "(Clone)");
        CHECK_FALSE(lobby.relay->IsConnected());
        REQUIRE(lobby.WinAndGoHome());
        lobby.Run(1);
    }
}

TEST_CASE("A player who has joined someone waits for them, not a bot, and leaves no hero behind") {
    Lobby lobby(Lobby::Duo, true);
    CHECK_FALSE(lobby.ReachFight(8));
    CHECK(lobby.Heroes() == 2);
    SUBCASE("the other player leaves") {
        lobby.guests[0]->client.LeaveRoom();
        REQUIRE(lobby.ReachFight(7));
        CHECK(GameSettings::IsSinglePlayer());
        CHECK(lobby.Heroes() == 1);
    }
    SUBCASE("the player leaves") {
        Steps::NotifyPause(true);
        lobby.Run(0.1f);
        CHECK(lobby.Heroes() == 0);
    }
}

TEST_CASE("No search lasts forever, whatever goes wrong") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
    float maxSeconds = 7;
    SUBCASE("a partner comes and goes") {
        lobby.Run(4);
        lobby.Invite().LeaveRoom();
        CHECK_FALSE(lobby.ReachFight(4.5f));  // the next one gets the full time, too
    }
    SUBCASE("the partner leaves when both were ready") {
        RelayClient& partner = lobby.Invite();
        lobby.GetReady(partner);
        lobby.Run(0.5f);
        partner.LeaveRoom();
    }
    SUBCASE("the partner's game hangs") {
        lobby.Invite();
        maxSeconds = 18;
    }
    SUBCASE("the connection breaks") {
        lobby.relay->Disconnect();
        lobby.Run(5);
    }
    REQUIRE(lobby.ReachFight(maxSeconds));
    CHECK(GameSettings::IsSinglePlayer());
    CHECK(lobby.Heroes() == 1);
    CHECK(FakeCoopPlayer::Instance);
}

TEST_CASE("Joining at the last moment finds a partner or nobody, but never a game in progress") {
    for (int frames = -6; frames <= 1; ++frames) {
        CAPTURE(frames);
        Lobby lobby;
        RelayClient& guest = lobby.ConnectGuest();
        int waited = 0;
        lobby.RunUntil([&] { return ++waited == 5 * 60 + frames; }, 10);
        guest.JoinRandomRoom({{"Room_ID", Lobby::Duo}}, 2);
        lobby.RunUntil([&] { return guest.State() != RealtimeState::JoiningRoom; });
        if (guest.InRoom()) lobby.SendHero(guest), lobby.GetReady(guest);
        REQUIRE(lobby.ReachFight());
        CHECK(guest.InRoom() == !GameSettings::IsSinglePlayer());
    }
}

TEST_CASE("Cancelling the search leaves nothing behind and costs nothing") {
    Lobby lobby;
    int tickets = PlayerData.Tickets;
    SUBCASE("alone in the room") {
        lobby.Run(2);
        Lobby::Cancel();
    }
    SUBCASE("while the server doesn't answer") {
        constexpr int nobodysPort = 9;
        lobby.relay->Disconnect();
        RelayClient lost("127.0.0.1", nobodysPort);
        RealtimeService::Instance = &lost;
        lobby.Search();
        lobby.Run(4);
        Lobby::Cancel();
        RealtimeService::Instance = lobby.relay.get();
    }
    SUBCASE("by minimising the game before its screen has opened") {
        Steps::NotifyPause(true);
        Steps::NotifyPause(false);
    }
    SUBCASE("by minimising the game, even with a partner") {
        lobby.RunUntil([&] { return lobby.relay->InRoom(); });
        lobby.Invite();
        Steps::NotifyPause(true);
        Steps::NotifyPause(false);
    }
    CHECK(GameSettings::IsSinglePlayer());
    CHECK_FALSE(GameSettings::CurrentEvent);
    lobby.Run(8);
    CHECK(Scenes::ActiveName() == "MenuScene");
    CHECK(Lobby::IsInMenu());
    CHECK(lobby.Heroes() == 0);
    CHECK_FALSE(lobby.relay->IsConnected());
    CHECK(PlayerData.Tickets == tickets);
    lobby.Search();
    REQUIRE(lobby.ReachFight(8));
    CHECK(lobby.Heroes() == 1);
}

TEST_CASE("Starting anything else ends the search") {
    Lobby lobby;
    REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
    const auto& party = GamesparksData::DailyChallengesGS.at(4);  // its ticket is already paid for
    ChallengesPopup::Begin(party.LevelSequences[0].Levels, party);
    lobby.Run(1);
    CHECK(Scenes::ActiveName() == "Arena_Start");
    CHECK_FALSE(lobby.relay->IsConnected());
    CHECK(lobby.Heroes() == 1);
}

TEST_CASE("If the server can't be reached, the bot joins as usual") {
    Lobby lobby;
    constexpr int nobodysPort = 9;
    lobby.relay->Disconnect();
    RelayClient lost("127.0.0.1", nobodysPort);
    RealtimeService::Instance = &lost;
    CHECK_FALSE(lobby.ReachFight(4));
    CHECK(lobby.ReachFight(4));
    CHECK(lobby.Heroes() == 1);
    RealtimeService::Instance = lobby.relay.get();
}

TEST_CASE("A duel needs another player, and costs nothing if there is none") {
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
    REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
    RunReport::AddPendingCoins(500);
    RunReport::CreditPendingCoins();
    lobby.Run(0.5f);
    int coins = PlayerData.Coins;
    RelayClient& rival = lobby.Invite();
    lobby.GetReady(rival);
    REQUIRE(lobby.RunUntil(
        [] { return GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0; }));
    lobby.Run(5);
    CHECK(PlayerData.Coins == coins - 200);
    lobby.CallFromGuest(rival, "DoOnDeathRPC");
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen));
    SceneObject& video = *VictoryScreen::Instance->object->FindChild("Video");
    CHECK_FALSE(video.Get<CanvasGroup>()->isInteractable);  // or friends could farm coins in turns
    REQUIRE(lobby.WinAndGoHome());
    lobby.Run(1);
    CHECK(PlayerData.Coins == coins + 180);
}

TEST_CASE("A win with or against another player is paid even if the game is killed") {
    for (int event : {Lobby::Duo, Lobby::Duel}) {
        Lobby lobby(event);
        REQUIRE(lobby.RunUntil([&] { return lobby.relay->InRoom(); }));
        RunReport::AddPendingCoins(500);
        RunReport::CreditPendingCoins();
        lobby.Run(0.5f);
        RelayClient& other = lobby.Invite();
        lobby.GetReady(other);
        REQUIRE(lobby.RunUntil(
            [] { return GameControl::Instance && GameControl::Instance->NumberOfEnemies > 0; }));
        lobby.Run(5);
        int coins = PlayerData.Coins, gems = PlayerData.Diamonds;
        if (event == Lobby::Duel)
            lobby.CallFromGuest(other, "DoOnDeathRPC");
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

TEST_CASE("Paying to revive a friend either gets them up, or is refunded if they leave") {
    enum { GetsUp, Leaves, LeavesMeanwhile };
    for (int fate : {GetsUp, Leaves, LeavesMeanwhile}) {
        CAPTURE(fate);
        Lobby lobby;
        RelayClient& fallen = lobby.BeginWithFriend();
        REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
        for (auto [runes, revives] : {std::pair{0, 1}, {1, 0}, {1, 1}}) {
            PlayerData.ReviveRunes = runes;
            PlayerData.RemainingRevives = revives;
            lobby.CallFromGuest(fallen, "SendRequestForRevive");
            lobby.Run(0.5f);
            REQUIRE(ReviveScreen::IsShown() == (runes * revives > 0));  // needs a rune and a revive
        }
        for (bool isBack : {false, true}) {  // the friend minimises the game for a moment
            GameManagerForMultiplayer::Instance->SyncAppFocus(isBack);
            lobby.Run(0.2f);
            CHECK(GameControl::Instance->IsPaused());
        }
        lobby.Run(7);  // the player takes some time
        lobby.backend->isSlow = fate == LeavesMeanwhile;
        for (const char* button : {"Panel/Offers/Friend", "Sure/Pay"}) {
            lobby.Run(0.3f);
            Input::PostTap(Text("ReviveScreen/", button));
        }
        lobby.Run(0.5f);
        CHECK(GameControl::Instance->IsPaused());
        fate == GetsUp ? lobby.CallFromGuest(fallen, "HideReviveScreen") : fallen.LeaveRoom();
        lobby.Run(0.5f);
        lobby.backend->isSlow = false;
        lobby.backend->ReleaseReplies();
        lobby.Run(0.5f);
        CHECK_FALSE(GameControl::Instance->IsPaused());
        SceneControl::CurrentScene = 0;
        RunReport::ResendPending();  // as the menu does, which refunds whatever is still on hold
        lobby.Run(0.5f);
        CHECK(PlayerData.ReviveRunes == (fate == GetsUp ? 0 : 1));
        CHECK(PlayerData.RemainingRevives == (fate == GetsUp ? 0 : 1));
    }
}

TEST_CASE("A slow payment for a friend") {
    Lobby lobby;
    RelayClient& fallen = lobby.BeginWithFriend();
    REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
    lobby.CallFromGuest(fallen, "SendRequestForRevive");
    lobby.backend->isSlow = true;
    for (const char* button : {"Panel/Offers/Friend", "Sure/Pay"}) {
        lobby.Run(0.5f);
        Input::PostTap(Text("ReviveScreen/", button));
    }
    SUBCASE("can be given up, but not once it has been made: the next revive would be free") {
        lobby.Run(6);
        const SceneObject* giveUp = ReviveScreen::Instance->object->FindChild("Panel/GiveUp");
        CHECK(giveUp->IsActive());
        lobby.backend->ReleaseReplies();
        lobby.Run(0.5f);
        CHECK(ReviveScreen::IsShown());
        CHECK_FALSE(giveUp->IsActive());
    }
    SUBCASE("doesn't close the player's own offer after the friend has left") {
        PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
        lobby.Run(0.5f);
        fallen.LeaveRoom();
        lobby.Run(0.5f);
        Player::Instance->Stats()->CurrentHP = 0;
        REQUIRE(lobby.RunUntil(ReviveScreen::IsShown, 15));
        lobby.backend->isSlow = false;
        lobby.backend->ReleaseReplies();
        lobby.Run(1);
        CHECK(ReviveScreen::IsShown());
    }
}

// On a bad connection the friend's answers arrive together.
TEST_CASE("A revival is reported even if the friend agrees and goes on in the same frame") {
    Lobby lobby;
    RelayClient& friendly = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
    Player::Instance->Stats()->CurrentHP = 0;
    REQUIRE(lobby.RunUntil(ReviveScreen::IsShown, 15));
    lobby.Run(0.3f);
    Input::PostTap("ReviveScreen/Panel/Offers/Rune");
    REQUIRE(lobby.RunUntil(Player::IsUp));
    lobby.CallFromGuest(friendly, "SyncBothClickOnRevive");
    lobby.CallFromGuest(friendly, "HideReviveScreen");
    lobby.Run(0.5f);
    CHECK(std::ranges::any_of(lobby.guests[0]->TakeMessages(), [](const std::string& heard) {
        return heard.find("HideReviveScreen") != std::string::npos;
    }));
}

TEST_CASE("A player who pays for a friend, falls and is left alone still gets a result") {
    Lobby lobby;
    RelayClient& fallen = lobby.BeginWithFriend();
    REQUIRE(lobby.RunUntil([] { return CinematicCameraControl::IsCinematicFinished; }));
    PlayerData.ReviveRunes = PlayerData.RemainingRevives = 1;
    lobby.CallFromGuest(fallen, "SendRequestForRevive");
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

TEST_CASE("A downed player is told that their friend is being asked, if that takes a while") {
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

TEST_CASE("A downed player isn't given up while the friend who is asked is away for a moment") {
    Lobby lobby;
    RelayClient& friendly = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    lobby.Run(3.5f);
    GameManagerForMultiplayer::Instance->SyncAppFocus(false);
    lobby.Run(7);
    REQUIRE(GameManagerForMultiplayer::Instance);  // the run goes on
    GameManagerForMultiplayer::Instance->SyncAppFocus(true);
    lobby.CallFromGuest(friendly, "ShowReviveScreen", {1});
    CHECK(lobby.RunUntil(ReviveScreen::IsShown));
}

TEST_CASE("A downed player isn't stuck if the friend leaves while deciding whether to help") {
    Lobby lobby;
    RelayClient& friendly = lobby.BeginWithFriend();
    PlayerData.ReviveRunes = 0;
    Player::Instance->Stats()->CurrentHP = 0;
    lobby.Run(4);
    lobby.CallFromGuest(friendly, "ShowReviveScreen", {1});
    REQUIRE(lobby.RunUntil(ReviveScreen::IsShown));
    lobby.Run(11);  // the answer may still be on its way
    CHECK_FALSE(ScreenControl::DefeatOrVictory);
    friendly.LeaveRoom();
    CHECK(lobby.RunUntil([] { return ScreenControl::DefeatOrVictory; }, 15));
}

TEST_CASE("A player who falls in the frame of a friend's question is still offered a revive") {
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
