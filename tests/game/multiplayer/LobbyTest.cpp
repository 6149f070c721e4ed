// A signed-in player looks for a partner in the menu. Those who come have a hero, but no game.
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/MPRoomState.h"
#include "game/multiplayer/MultiplayerManager.h"
#include "game/multiplayer/PhotonServerRegion.h"
#include "game/stage/VictoryScreen.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"
#include "tests/standins/RelayParty.h"

namespace {
class Lobby : public TestSession {
public:
    Lobby() {
        REQUIRE(ReachMenu());
        AdvanceFrame();
        GamesparksData::LevelData level;
        level.LevelName = "Jungle_Clearing";
        level.EnemyConfiguration = 0;
        level.WeatherID = "JUNGLE";
        level.IsFinalLevel = true;
        constexpr int withoutLevelUps = 3;
        SceneControl::Instance->PrepareRun(
            {.levels = {level}, .frame = 2, .poolTag = "W2_", .levelUps = withoutLevelUps});
        GameSettings::GameState = GameState::Multiplayer;
        MultiplayerManager& manager = MultiplayerManager::Instance;
        manager.Init("me", version);
        room = manager.CreateRoom(PhotonServerRegion::Europe);
        room->RegisterCallbackForState<JoinedRoomState>(
            [this] { MultiplayerManager::Instance.CreateMatch(room)->SpawnLocalPlayer(); });
        room->RegisterCallbackForState<RoomReadyState>(
            [] { MultiplayerManager::Instance.CurrentMatch()->StartMatch(); });
        room->FindMatch(MatchmakingType::Random, 2, event);
        REQUIRE(RunUntil([&] { return players->InRoom(); }));
    }
    // Another player with its hero.
    RelayClient& Invite() {
        guests.push_back(std::make_unique<Guest>(players->Port()));
        Guest& guest = *guests.back();
        RelayClient& client = guest.client;
        guest.onEvent = [&client](const RealtimeEvent& told) {
            constexpr int loadLevel = 1, levelLoaded = 2;
            if (told.Code == loadLevel) client.RaiseEvent(levelLoaded, {});
        };
        client.ApplicationId = players->ApplicationId;
        client.Connect(Text("guest ", guests.size()), version, "eu");
        REQUIRE(RunUntil([&] { return client.IsConnectedAndReady(); }));
        client.JoinRandomRoom(event, 2);
        REQUIRE(RunUntil([&] { return client.InRoom() && players->Room().Players.size() == 2; }));
        constexpr int spawn = 25;
        int view = client.LocalActor() * 100000 + 1;
        client.RaiseEvent(spawn,
                          Values{"HeroPuppet", Vector3{4.5f, 0, -5}, Quaternion{}, view, false});
        return client;
    }
    template <class Condition>
    bool RunUntil(Condition condition, float seconds = 5) {
        for (int left = int(seconds * 60); left > 0 && !condition(); --left) {
            GameControl::Instance ? hands.AdvanceFrame() : AdvanceFrame();
            for (auto& guest : guests) guest->client.Dispatch(), guest->client.SendOutgoing();
        }
        return condition();
    }
    bool ReachFight() {
        return RunUntil([] {
            return GameControl::Instance && !GameControl::Instance->EnemyDictionary.IsEmpty();
        });
    }

    ScriptedPlayer hands;

private:
    static constexpr const char* version = "0.0.1";
    const RealtimeProperties event{{"Room_ID", 7}};
    std::shared_ptr<MPRoom> room;
    std::vector<std::unique_ptr<Guest>> guests;
};
}  // namespace

TEST_CASE("Whoever loses a partner before the match plays with the next one, and wins with him") {
    Lobby lobby;
    lobby.Invite().LeaveRoom();
    REQUIRE(lobby.RunUntil([&] { return lobby.players->Room().Players.size() == 1; }));
    RelayClient& partner = lobby.Invite();
    partner.SetPlayerProperties({{"PR", 1}});
    REQUIRE(lobby.ReachFight());
    CHECK_FALSE(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().size() == 1);
    constexpr int call = 200;
    int view = partner.LocalActor() * 100000 + 1;
    partner.RaiseEvent(call, Values{view, "ShowVictoryScreen", Values{}});  // that is not true
    CHECK_FALSE(lobby.RunUntil(VictoryScreen::IsOpen, 0.5f));
    REQUIRE(lobby.RunUntil(VictoryScreen::IsOpen, 90));
    REQUIRE(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
    CHECK(GameSettings::IsSinglePlayer());
}

TEST_CASE("Whose partner goes as the match begins plays alone") {
    Lobby lobby;
    RelayClient& partner = lobby.Invite();
    partner.SetPlayerProperties({{"PR", 1}});
    partner.LeaveRoom();
    REQUIRE(lobby.ReachFight());
    CHECK(GameSettings::IsSinglePlayer());
    CHECK(Scenes::FindAll<FakePlayer>().empty());
}

TEST_CASE("Who has found nobody may play alone in the room that was for two, and gets home") {
    Lobby lobby;
    GameSettings::GameState = GameState::SinglePlayer;
    MultiplayerManager::Instance.CurrentMatch()->StartMatch();
    REQUIRE(lobby.ReachFight());
    CHECK(Scenes::FindAll<Player>().size() == 1);
    CHECK(lobby.RunUntil(VictoryScreen::IsOpen, 90));
    CHECK(lobby.RunUntil([] { return Scenes::ActiveName() == "MenuScene"; }, 20));
}
