#include <doctest/doctest.h>

#include "engine/StartOver.h"
#include "game/multiplayer/MPRoomState.h"
#include "game/multiplayer/MultiplayerManager.h"
#include "game/multiplayer/PhotonServerRegion.h"
#include "tests/TestLog.h"
#include "tests/standins/RelayParty.h"

// This game looks for a partner; the tests add the other clients.
class Search {
public:
    Search() {
        StartOver();
        party.guests.push_back(std::make_unique<Guest>(party.Port()));
        self = party.guests.back().get();
        RealtimeService::Instance = &self->client;
        MultiplayerManager::Instance.Init("me", "0.0.1");
        room = MultiplayerManager::Instance.CreateRoom(PhotonServerRegion::Europe);
        Watch<JoinedRoomState>("joined");
        Watch<RoomReadyState>("ready");
        Watch<DisconnectedState>("disconnected");
    }
    ~Search() {
        room = nullptr;
        StartOver();
        RealtimeService::Instance = nullptr;
    }

    template <class State>
    void Watch(const char* name) {
        room->RegisterCallbackForState<State>([this, name] { enteredStates += Text(name, " "); });
    }
    void Find(int event = 7) { room->FindMatch(MatchmakingType::Random, 2, {{"Room_ID", event}}); }
    std::string RunAndTakeStates() {  // the states entered since the last call
        party.Run(0.3f);
        return std::exchange(enteredStates, "");
    }
    const RealtimeRoom& CurrentRoom() const { return self->client.Room(); }

    TestLog log;
    RelayParty party;
    Guest* self;
    std::shared_ptr<MPRoom> room;
    std::string enteredStates;
};

TEST_CASE("Finding nobody opens a room, which is ready once both players are") {
    Search search;
    search.Find();
    CHECK(search.RunAndTakeStates() == "joined ");
    CHECK(search.self->client.IsMasterClient());
    CHECK(search.CurrentRoom().IsOpen);

    Guest& partner = search.party.Invite();
    partner.client.JoinRandomRoom({{"Room_ID", 7}}, 2);
    CHECK(search.RunAndTakeStates() == "");
    CHECK_FALSE((search.CurrentRoom().IsOpen || search.CurrentRoom().IsVisible));
    search.room->SetClientPlayerReady();
    CHECK(search.RunAndTakeStates() == "");
    partner.client.SetPlayerProperties({{"PR", 1}});
    CHECK(search.RunAndTakeStates() == "ready ");
}

TEST_CASE("A room opens again when the partner leaves before the match") {
    Search search;
    search.Find();
    search.RunAndTakeStates();
    Guest& partner = search.party.Invite();
    partner.client.JoinRandomRoom({{"Room_ID", 7}}, 2);
    search.RunAndTakeStates();
    CHECK_FALSE(search.CurrentRoom().IsOpen);
    partner.client.LeaveRoom();
    search.RunAndTakeStates();
    CHECK(search.CurrentRoom().IsOpen);
    search.self->client.LeaveRoom();
    CHECK(search.RunAndTakeStates() == "disconnected ");
    CHECK_FALSE(search.self->client.IsConnected());
}

TEST_CASE("A search joins the room of its own event, and leaves the one it is in") {
    Search search;
    Guest& other = search.party.InviteHost(RelayParty::DuelOptions(8));
    Guest& same = search.party.InviteHost(RelayParty::DuelOptions(7));
    search.Find(7);
    CHECK(search.RunAndTakeStates() == "joined ");
    CHECK(search.CurrentRoom().Name == same.client.Room().Name);
    search.Find(8);  // this state can't search
    CHECK(search.log.Has("RandomMatchmaking not implemented in JoinedRoomState"));
    search.room->SetState<JoinRandomRoomState>();
    CHECK(search.RunAndTakeStates() == "joined ");
    CHECK(search.CurrentRoom().Name == other.client.Room().Name);
    CHECK(same.client.Room().Players.size() == 1);
}

TEST_CASE("A room that has lost its connection reconnects and joins again") {
    Search search;
    search.room->FindMatch(MatchmakingType::Random, 2);
    search.self->client.Disconnect();
    search.party.Run(0.1f);
    search.room->SetState<JoinRandomRoomState>();
    CHECK(
        search.log.Has("RandomMatchmakingState:JoinRoom Failed. You need to connect to a Photon "
                       "server before you can join a room"));
    CHECK(search.RunAndTakeStates() == "joined ");
}

TEST_CASE("A room can be cleaned up and released inside its own callback") {
    Search search;
    search.room->DeregisterCallbackForState<DisconnectedState>();
    search.room->RegisterCallbackForState<DisconnectedState>([&] {
        search.room->CleanUp();
        search.room = nullptr;
        search.enteredStates += "gone ";
    });
    search.Find();
    search.RunAndTakeStates();
    search.room->DisconnectFromServer();
    CHECK(search.log.Has("Destroying MPRoom"));
    CHECK(search.RunAndTakeStates() == "gone ");
    CHECK(search.self->client.State() == RealtimeState::Disconnected);
}
