#include <doctest/doctest.h>
#include <enet/enet.h>

#include "tests/TestLog.h"
#include "tests/standins/RelayParty.h"

using Lines = std::vector<std::string>;

TEST_CASE("Searching clients meet only in rooms of the same event, size, version and region") {
    struct Search {
        const char* what;
        Value event;
        int size;
        const char *version, *region;
        bool meets;
    };
    const Search searches[] = {
        {"the same", 7, 2, "0.0.1", "eu", true},
        {"region left to the service", 7, 2, "0.0.1", "", true},
        {"another event", 8, 2, "0.0.1", "eu", false},
        {"a number of another type", 7.0f, 2, "0.0.1", "eu", false},
        {"a larger room", 7, 3, "0.0.1", "eu", false},
        {"another version", 7, 2, "0.0.2", "eu", false},
        {"another region", 7, 2, "0.0.1", "us", false},
    };
    for (const Search& search : searches) {
        CAPTURE(search.what);
        RelayParty party;
        party.InviteHost();
        Guest& guest = party.Invite(search.version, search.region);
        guest.client.JoinRandomRoom({{"Room_ID", search.event}}, search.size);
        CHECK(guest.client.State() == RealtimeState::JoiningRoom);
        party.Run(0.2f);
        CHECK(guest.TakeMessages() == Lines{search.meets ? "joined" : "no match"});
        CHECK(guest.client.IsConnectedAndReady());
    }
}

TEST_CASE("Full, closed and hidden rooms aren't found, and the master client can reopen them") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& searcher = party.Invite();
    auto search = [&] {
        searcher.client.JoinRandomRoom({{"Room_ID", 7}}, 2);
        party.Run(0.2f);
        return searcher.TakeMessages();
    };
    host.client.SetRoomAccess(false, true);
    party.Run(0.1f);
    CHECK(search() == Lines{"no match"});
    searcher.client.JoinRoom(host.client.Room().Name);
    party.Run(0.1f);
    CHECK(searcher.TakeMessages() == Lines{"The room is closed"});
    host.client.SetRoomAccess(true, false);
    party.Run(0.1f);
    CHECK(search() == Lines{"no match"});
    host.client.SetRoomAccess(true, true);
    party.Run(0.1f);

    Guest& partner = party.InviteToJoin(host);
    CHECK(search() == Lines{"no match"});
    partner.client.SetRoomAccess(false, false);  // ignored: it isn't the master client
    party.Run(0.1f);
    CHECK(host.client.Room().IsOpen);
    partner.client.LeaveRoom();
    party.Run(0.1f);
    CHECK(search() == Lines{"joined"});
}

TEST_CASE(
    "When a client joins just before the room closes, the master learns of the client first") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& guest = party.Invite();
    guest.client.JoinRandomRoom({}, 2);
    guest.client.SendOutgoing();  // reaches the relay first
    host.client.SetRoomAccess(false, false);
    CHECK(host.client.Room().IsOpen);
    REQUIRE(party.RunUntil([&] { return !host.client.Room().IsOpen; }));
    CHECK(host.TakeMessages() == Lines{"entered 2 of 2"});
}

TEST_CASE("Two clients that search at the same moment still meet") {
    RelayParty party;
    Guest &one = party.Invite(), &two = party.Invite();
    for (Guest* guest : {&one, &two}) guest->client.JoinRandomRoom({{"Room_ID", 7}}, 2);
    party.Run(0.1f);
    for (Guest* guest : {&one, &two}) guest->client.CreateRoom("", RelayParty::DuelOptions(7));
    party.Run(0.1f);
    CHECK(one.TakeMessages() == Lines{"no match", "created", "joined", "entered 2 of 2"});
    CHECK(two.TakeMessages() == Lines{"no match", "joined"});
}

TEST_CASE("A new room accepts events and properties within its first callback") {
    RelayParty party;
    Guest& host = party.Invite();
    host.onCreated = [&] {
        host.client.RaiseEvent(25, "hero", {EventReceivers::Others, EventCaching::AddToRoomCache});
        host.client.SetPlayerProperties({{"PR", 1}});
    };
    host.client.CreateRoom("", RelayParty::DuelOptions(7));
    CHECK(host.TakeMessages().empty());  // no callback runs inside the call that causes it
    party.Run(0.1f);
    CHECK(host.TakeMessages() == Lines{"created", "joined", "player 1 PR 1"});

    Guest& partner = party.InviteToJoin(host);
    const RealtimePlayer* seen = partner.client.Room().Find(1);
    REQUIRE(seen);
    CHECK(seen->UserId == "guest 1");
    CHECK(Write(seen->CustomProperties.at("PR")) == "1");
    CHECK(partner.TakeMessages() == Lines{"joined", "event 25 from 1: \"hero\""});
}

TEST_CASE("Late joiners get the cached events in order, but none from players who have left") {
    RelayParty party;
    RealtimeRoomOptions three = RelayParty::DuelOptions(7);
    three.MaxPlayers = 3;
    Guest& first = party.InviteHost(three);
    Guest& second = party.InviteToJoin(first);
    const RaiseEventOptions cachedForPlayer{EventReceivers::Others, EventCaching::AddToRoomCache,
                                            5};
    const RaiseEventOptions cachedForRoom{EventReceivers::Others,
                                          EventCaching::AddToRoomCacheGlobal, 6};
    first.client.RaiseEvent(2, "of the first", cachedForPlayer);
    first.client.RaiseEvent(3, "of the room", cachedForRoom);
    second.client.RaiseEvent(4, "not the master's to keep", cachedForRoom);
    party.Run(0.1f);
    second.client.RaiseEvent(2, "of the second", cachedForPlayer);
    first.client.RaiseEvent(5, "not kept");
    party.Run(0.1f);

    SUBCASE("everybody is still there") {
        Guest& late = party.InviteToJoin(first);
        CHECK(late.TakeMessages() == Lines{"joined", "event 2 from 1: \"of the first\"",
                                           "event 3 from 1: \"of the room\"",
                                           "event 2 from 2: \"of the second\""});
    }
    SUBCASE("the first player has left") {
        first.client.LeaveRoom();
        party.Run(0.1f);
        Guest& late = party.InviteToJoin(second);
        CHECK(late.TakeMessages() == Lines{"joined", "event 3 from 1: \"of the room\"",
                                           "event 2 from 2: \"of the second\""});
        CHECK(late.client.LocalActor() == 3);
    }
    SUBCASE("some events are removed") {
        second.client.RemoveCachedEvents(5);  // only its own
        second.client.RemoveCachedEvents(6);  // ignored: these belong to the room
        party.Run(0.1f);
        Guest& late = party.InviteToJoin(first);
        CHECK(late.TakeMessages() == Lines{"joined", "event 2 from 1: \"of the first\"",
                                           "event 3 from 1: \"of the room\""});
    }
}

TEST_CASE("The remaining client becomes master before it hears that the other has left") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    partner.TakeMessages();
    host.client.LeaveRoom();
    CHECK_FALSE(host.client.IsConnectedAndReady());
    party.Run(0.1f);
    CHECK(host.TakeMessages() == Lines{"entered 2 of 2", "left as master, players 0", "connected"});
    CHECK_FALSE(host.client.IsMasterClient());
    CHECK(partner.TakeMessages() == Lines{"gone 1 of 1, master 2"});
    CHECK(partner.client.IsMasterClient());

    host.client.JoinRandomRoom({{"Room_ID", 7}}, 2);
    party.Run(0.1f);
    CHECK(host.client.LocalActor() == 3);
    host.client.SetMasterClient(3);  // ignored: it isn't the master client
    party.Run(0.1f);
    CHECK(partner.client.IsMasterClient());
    partner.client.SetMasterClient(3);
    party.Run(0.1f);
    CHECK(host.client.IsMasterClient());
    CHECK(partner.client.Room().MasterActor == 3);
}

// Both clients keep sending at the same time, and must receive everything in the same order.
static void CheckSameOrder(RelayParty& party) {
    Guest& one = party.InviteHost();
    Guest& two = party.InviteToJoin(one);
    REQUIRE(party.RunUntil([&] { return one.client.Room().Players.size() == 2; }));
    one.TakeMessages(), two.TakeMessages();
    for (int i = 0; i < 300; ++i) {
        for (Guest* guest : {&one, &two}) {
            guest->client.RaiseEvent(9, i, {EventReceivers::All});
            if (i % 7 == 0) guest->client.SetPlayerProperties({{"PR", i}});
            if (i % 11 == 0) guest->client.SetRoomProperties({{"Door", i}});
            guest->client.SendObserved(i);
        }
        party.Step();
    }
    size_t all = 2 * (300 + 43 + 28);
    REQUIRE(party.RunUntil([&] { return one.messages.size() == all && two.messages.size() == all; },
                           30));
    CHECK(one.messages == two.messages);
    for (std::string who : {"1", "2"}) {  // each client's events stay in the order of sending
        int next = 0;
        for (const std::string& line : one.messages)
            if (line.starts_with("event 9 from " + who))
                CHECK(line == Text("event 9 from ", who, ": ", next++));
        CHECK(next == 300);
    }
}

TEST_CASE("All clients in a room receive everything in the same order") {
    SUBCASE("on a good connection") {
        RelayParty party;
        CheckSameOrder(party);
        CHECK(party.guests[0]->observed.size() == 300);
    }
    SUBCASE("with 150 ms of delay and every twentieth packet lost") {
        RelayParty party(150, 0.05);
        CheckSameOrder(party);
        const Lines& observed = party.guests[0]->observed;
        CHECK(observed.size() > 250);  // some are lost, and the others keep their order
        int last = -1;
        for (const std::string& line : observed) {
            int number = std::stoi(line.substr(3));
            CHECK(number > last);
            last = number;
        }
        int difference =
            party.guests[0]->client.ServerTimestamp() - party.guests[1]->client.ServerTimestamp();
        CHECK(std::abs(difference) <= 17);  // one frame
        CHECK(std::abs(party.guests[0]->client.ServerTimestamp() - int(NetTime::Now())) <= 17);
    }
}

TEST_CASE("Messages wait while the level they refer to is loading") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    partner.TakeMessages();
    partner.onEvent = [&](const RealtimeEvent& event) {
        if (event.Code == 1) partner.client.HoldMessages(true);
    };
    host.client.RaiseEvent(1, "Jungle_01", {EventReceivers::All});
    host.client.RaiseEvent(2, {});
    host.client.SetPlayerProperties({{"SL", 1}});
    party.Run(0.5f);
    CHECK(partner.TakeMessages() == Lines{"event 1 from 1: \"Jungle_01\""});
    partner.client.HoldMessages(false);
    party.Run(0.1f);
    CHECK(partner.TakeMessages() == Lines{"event 2 from 1: none", "player 1 SL 1"});
}

TEST_CASE("An unreadable message ends the connection, even while messages are held") {
    Link relay("127.0.0.1", 0, 1);
    Guest guest(relay.Port());
    guest.client.Connect("guest", "0.0.1", "eu");
    guest.client.HoldMessages(true);
    std::string pong(1, char(ToClient::Pong));  // without its numbers
    TestLog log;
    for (int i = 0; i < 1000 && guest.messages.empty(); ++i) {
        relay.Exchange();
        for (LinkEvent event; relay.Next(event);)
            if (event.kind == LinkEvent::Opened) relay.Send(event.peer, pong, true);
        relay.Wait(1);
        guest.client.Dispatch();
    }
    CHECK(guest.client.State() == RealtimeState::Disconnected);
}

TEST_CASE("Values arrive with their exact types") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Value nested = Values{1, Values{}, Values{Value(), "x"}};
    Value all =
        Values{true, -5, 5.0f, 0.1f, "Zoë", Vector3{1, 2, 3}, Quaternion{0, 1, 0, 0}, nested};
    host.client.RaiseEvent(9, all, {EventReceivers::All});
    party.Run(0.1f);
    CHECK(host.TakeMessages() == Lines{"event 9 from 1: " + Write(all)});

    TestLog log;
    for (Value bad : {Value(int64_t(1) << 40), Value(std::string(70000, 'x'))})
        host.client.RaiseEvent(9, bad, {EventReceivers::All});
    party.Run(0.1f);
    CHECK(host.TakeMessages().empty());  // refused by the sending client, which stays in the room
    CHECK(log.lines.size() == 2);
    CHECK(host.client.InRoom());
}

TEST_CASE("A silent client is waited for, but not forever") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    party.Run(1);
    host.TakeMessages(), partner.TakeMessages();
    party.asleep = &partner;
    party.Run(11);
    CHECK(host.TakeMessages().empty());

    SUBCASE("it comes back") {
        party.asleep = nullptr;
        host.client.RaiseEvent(9, "welcome back");
        party.Run(1);
        CHECK(partner.TakeMessages() == Lines{"event 9 from 1: \"welcome back\""});
    }
    SUBCASE("it does not") {
        party.Run(15);
        CHECK(host.TakeMessages() == Lines{"gone 2 of 1, master 1"});
        party.asleep = nullptr;  // too late, and it notices at once
        party.Run(0.1f);
        CHECK(partner.TakeMessages() == Lines{"disconnected ConnectionLost"});
    }
}

TEST_CASE("A client that paused on a bad connection soon receives everything again") {
    RelayParty party(150, 0.05);
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    int late = 0;  // of 600 events; some packets are lost several times in a row
    for (int nap = 0; nap < 60; ++nap) {
        party.asleep = &partner;
        host.client.RaiseEvent(9, "are you there?");
        party.Run(4);
        party.asleep = nullptr;
        for (int i = 0; i < 10; ++i) {
            host.client.RaiseEvent(9, i);
            const std::string last = Text("event 9 from 1: ", i);
            auto hasArrived = [&] {
                return !partner.messages.empty() && partner.messages.back() == last;
            };
            late += !party.RunUntil(hasArrived, 2.5f);
            REQUIRE(party.RunUntil(hasArrived, 30));
        }
    }
    CHECK(late < 7);
}

TEST_CASE("A bad connection doesn't break, and no event is more than a few seconds late") {
    RelayParty party(80, 0.2);
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    uint32_t longest = 0;
    partner.onEvent = [&](const RealtimeEvent& event) {
        if (event.Code == 9)
            longest = std::max(longest, party.time - uint32_t(*event.Content.As<int64_t>()));
    };
    for (int i = 0; i < 600; ++i) {
        host.client.RaiseEvent(9, int(party.time));
        for (Guest* guest : {&host, &partner}) guest->client.RaiseEvent(8, std::string(500, 'x'));
        party.Run(0.1f);
    }
    CHECK(longest < 3000);
    party.Run(300);  // only the library's pings are sent reliably
    CHECK(partner.client.Room().Players.size() == 2);
}

TEST_CASE("A bad connection survives gaps of several seconds") {
    RelayParty party(20, 0.25);
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    for (int i = 0; i < 3000; ++i) {
        party.lossyConnection->SetLoss(i % 150 < 80 ? 1 : 0.25);
        host.client.RaiseEvent(9, i);
        partner.client.SendObserved(i);
        party.Run(0.1f);
    }
    CHECK(partner.client.InRoom());
    CHECK(host.client.InRoom());
}

TEST_CASE("A slow connection recovers from a burst of messages") {
    RelayParty party(40);
    party.lossyConnection->LimitTo(40000);
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    uint32_t lateness = 0;
    partner.onEvent = [&](const RealtimeEvent& event) {
        if (event.Code == 9) lateness = party.time - uint32_t(*event.Content.As<int64_t>());
    };
    for (int i = 0; i < 40; ++i) host.client.RaiseEvent(8, std::string(1000, 'x'));
    for (int i = 0; i < 600; ++i) {
        for (Guest* guest : {&host, &partner}) {
            guest->client.RaiseEvent(9, int(party.time));
            guest->client.SendObserved(std::string(200, 'x'));
        }
        party.Run(0.05f);
    }
    CHECK(lateness < 1000);
}

static std::string Hello() {
    return ByteWriter()
        .Byte(int(ToRelay::Hello))
        .Int(RelayVersion)
        .Text("stranger")
        .Text("0.0.1")
        .Text("eu")
        .bytes;
}

// A raw connection, which can also send what the protocol forbids.
class Stranger {
public:
    Stranger(RelayParty& party) : party(party) {
        host = enet_host_create(nullptr, 1, 2, 0, 0);
        Connect();
    }
    ~Stranger() { enet_host_destroy(host); }  // without a goodbye, like a killed process

    void Connect() {
        ENetAddress relayAddress{ENET_HOST_ANY, enet_uint16(party.host.Port())};
        enet_address_set_host_ip(&relayAddress, "127.0.0.1");
        peer = enet_host_connect(host, &relayAddress, 2, 0);
        isCut = false;
        for (int i = 0; i < 60 && peer->state != ENET_PEER_STATE_CONNECTED; ++i) Step();
    }
    void SendBytes(const std::string& bytes) {
        ENetPacket* packet =
            enet_packet_create(bytes.data(), bytes.size(), ENET_PACKET_FLAG_RELIABLE);
        if (enet_peer_send(peer, 0, packet) < 0) enet_packet_destroy(packet);  // already cut off
    }
    void Join(const Guest& other) {
        SendBytes(Hello());
        SendBytes(ByteWriter().Byte(int(ToRelay::JoinRoom)).Text(other.client.Room().Name).bytes);
        for (int i = 0; i < 10; ++i) Step();
    }
    void Step() {
        party.Step();
        for (ENetEvent event; enet_host_service(host, &event, 0) > 0;) {
            if (event.type == ENET_EVENT_TYPE_DISCONNECT) isCut = true;
            if (event.type == ENET_EVENT_TYPE_RECEIVE) enet_packet_destroy(event.packet);
        }
    }

    RelayParty& party;
    ENetHost* host;
    ENetPeer* peer;
    bool isCut = false;
};

TEST_CASE("A client that confirms nothing is cut off before it burdens the relay") {
    for (int size : {10, 30000}) {
        CAPTURE(size);
        RelayParty party;
        Guest& host = party.InviteHost();
        party.asleep = &party.InviteToJoin(host);
        for (int i = 0; i < 600; ++i) {
            for (int sent = 0; sent < 30000; sent += std::max(size, 1000))
                host.client.RaiseEvent(9, std::string(size, 'x'));
            party.Step();
        }
        CHECK(host.TakeMessages() == Lines{"entered 2 of 2", "gone 2 of 1, master 1"});
        CHECK(host.client.InRoom());
    }
}

TEST_CASE(
    "A game that hangs for ten seconds in a busy fight stays in the room and misses nothing") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    int64_t sent = 0, received = 0;
    partner.onEvent = [&](const RealtimeEvent& event) {
        received += *event.Content.As<int64_t>() == received;
    };
    party.asleep = &partner;
    for (int frame = 0; frame < 600; ++frame) {
        for (int i = 0; i < 8; ++i) host.client.RaiseEvent(9, sent++);
        party.Step();
    }
    party.asleep = nullptr;
    party.Run(1);
    CHECK(received == sent);
    CHECK(host.client.Room().Players.size() == 2);
}

TEST_CASE("A killed game leaves the room at once") {
    RelayParty party;
    Guest& host = party.InviteHost();
    {
        Stranger partner(party);
        partner.Join(host);
        CHECK(host.TakeMessages() == Lines{"entered 2 of 2"});
    }
    party.Run(1);
    CHECK(host.TakeMessages() == Lines{"gone 2 of 1, master 1"});
}

TEST_CASE("A connection that loses every large message ends, though it passes on small ones") {
    RelayParty party;
    Guest& host = party.InviteHost();
    Stranger partner(party);
    partner.Join(host);
    partner.host->intercept = [](ENetHost* host, ENetEvent*) {
        return int(host->receivedDataLength > 1000);
    };
    host.client.RaiseEvent(9, std::string(1000, 'x'));
    for (int i = 0; i < 60 * 60; ++i) {
        host.client.RaiseEvent(9, i);
        partner.SendBytes(ByteWriter().Byte(int(ToRelay::Ping)).Int(i).bytes);
        partner.Step();
    }
    CHECK(host.TakeMessages() == Lines{"entered 2 of 2", "gone 2 of 1, master 1"});
}

TEST_CASE("A million broken messages cut off their sender and disturb nobody else") {
    struct CountingNetwork : Relay::Network {
        void Send(int client, const std::string&, bool) override { ++sent[client]; }
        void CutOff(int client) override { ++cut[client]; }
        std::map<int, int> sent, cut;
    } network;
    Relay relay(network);
    relay.Open(1);
    relay.Receive(1, Hello(), 0);
    ByteWriter create;
    create.Byte(int(ToRelay::CreateRoom)).Text("").Byte(2).Bool(true).Bool(true).Bool(true);
    relay.Receive(1, create.Properties({}).Byte(0).bytes, 0);
    REQUIRE(network.sent[1] == 2);

    std::mt19937 generator(3);
    int connections = 0;
    for (int i = 0; i < 1000000; ++i) {
        if (network.cut[2] == connections) {  // its last connection was cut, so it reconnects
            ++connections;
            relay.Open(2);
            if (generator() % 4) relay.Receive(2, Hello(), 0);
        }
        std::string noise(generator() % 5000 == 0 ? MaxMessageSize + 1 : generator() % 40, 0);
        for (size_t at = 0; at < noise.size() && at < 40; ++at) noise[at] = char(generator());
        if (!noise.empty() && generator() % 2) noise[0] = char(generator() % int(ToRelay::Count));
        relay.Receive(2, noise, 0);
    }
    CHECK(connections > 100000);
    CHECK(network.cut[1] == 0);
    relay.Receive(1, ByteWriter().Byte(int(ToRelay::Leave)).bytes, 0);
    CHECK(network.sent[1] >= 3);
}

TEST_CASE("A client is cut off for flooding the relay with valid messages, but not for playing") {
    struct : Relay::Network {
        void Send(int, const std::string&, bool) override {}
        void CutOff(int client) override { cut.push_back(client); }
        std::vector<int> cut;
    } network;
    Relay relay(network);
    uint32_t now = 0x7fffff00;  // soon negative as an int
    for (int client : {1, 2}) {
        relay.Open(client);
        relay.Receive(client, Hello(), int(now));
    }
    const std::string ping = ByteWriter().Byte(int(ToRelay::Ping)).Int(1).bytes;
    for (int frame = 0; frame < 6000; ++frame, now += 10)
        for (int i = 0; i < 8; ++i) relay.Receive(1, ping, int(now));
    for (int i = 0; i < 5000; ++i) relay.Receive(1, ping, int(now));  // the backlog after a gap
    CHECK(network.cut.empty());
    for (int i = 0; i < 20000; ++i) relay.Receive(2, ping, int(now += i % 20 == 0));
    CHECK(network.cut == std::vector{2});
}

TEST_CASE("One address can't take up all connections") {
    RelayParty party;
    Link greedy("127.0.0.2", 0, Link::MaxPeers);
    for (int i = 1; i <= Link::MaxPeers; ++i) {
        greedy.Connect("127.0.0.1", party.Port());
        if (i % 91 != 0) continue;
        greedy.SendOutgoing();  // but never acknowledges the relay's replies
        party.Step();
    }
    party.InviteHost();
}

TEST_CASE("The client that has idled longest makes way for a newcomer from the same address") {
    RelayParty party;
    Link neighbour("127.0.0.2", 0, 1);  // has idled even longer, but at another address
    neighbour.Connect("127.0.0.1", party.Port());
    for (LinkEvent opened; !neighbour.Next(opened); neighbour.Exchange()) party.Step();
    Guest& host = party.InviteHost();
    Guest& partner = party.InviteToJoin(host);
    Guest& idlest = party.Invite();
    while (party.guests.size() < Link::MaxPeersPerAddress) party.Invite();
    partner.client.LeaveRoom();
    party.Run(0.1f);
    party.InviteHost();
    party.Run(0.1f);
    CHECK(idlest.TakeMessages() == Lines{"disconnected Refused"});
    neighbour.Exchange();
    LinkEvent lost;
    CHECK_FALSE(neighbour.Next(lost));
    CHECK(host.client.InRoom());
    CHECK(partner.client.IsConnectedAndReady());
}

TEST_CASE("Clients in a match never have to make way for a newcomer from the same address") {
    RelayParty party;
    while (party.guests.size() < Link::MaxPeersPerAddress) party.InviteHost();
    Stranger newcomer(party);
    party.Run(0.1f);
    newcomer.Step();
    CHECK(newcomer.isCut);
    for (auto& guest : party.guests) CHECK(guest->client.InRoom());
}

TEST_CASE("Clients alone in their rooms can't block their address for newcomers") {
    RelayParty party;
    auto openRoom = [&]() -> Guest& {
        return party.InviteHost(RelayParty::DuelOptions(int(party.guests.size())));
    };
    Guest &host = openRoom(), &partner = party.InviteToJoin(host), &first = openRoom();
    while (party.guests.size() < Link::MaxPeersPerAddress) openRoom();
    partner.client.LeaveRoom();  // so that the host hasn't waited for long
    party.Run(0.1f);
    party.InviteToJoin(openRoom());
    CHECK(first.TakeMessages() == Lines{"disconnected Refused"});
    CHECK(host.client.InRoom());
}

TEST_CASE("Noise on the relay's port and oversized messages don't disturb a match") {
    RelayParty party;
    Guest& one = party.InviteHost();
    Guest& two = party.InviteToJoin(one);
    party.Run(0.1f);
    one.TakeMessages(), two.TakeMessages();

    int noise = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in relayAddress{};
    relayAddress.sin_family = AF_INET;
    relayAddress.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    relayAddress.sin_port = htons(party.host.Port());
    std::mt19937 generator(5);
    Stranger stranger(party);
    int cuts = 0;
    for (int i = 0; i < 300; ++i) {
        for (int j = 0; j < 100; ++j) {
            std::string bytes(generator() % 50 ? generator() % 100 : 5000 + generator() % 50000, 0);
            for (char& byte : bytes) byte = char(generator());
            sendto(noise, bytes.data(), bytes.size(), 0, reinterpret_cast<sockaddr*>(&relayAddress),
                   sizeof relayAddress);
        }
        if (stranger.isCut) ++cuts, stranger.Connect();
        if (i % 10 == 0) stranger.SendBytes(std::string(MaxMessageSize + 1, 'x'));
        one.client.RaiseEvent(9, i);
        stranger.Step();
    }
    party.Run(0.5f);
    CHECK(cuts > 5);
    CHECK(two.messages.size() == 300);

    for (int i = 0; i < 100; ++i)  // an empty packet must not stop the relay from reading
        sendto(noise, nullptr, 0, 0, reinterpret_cast<sockaddr*>(&relayAddress),
               sizeof relayAddress);
    close(noise);
    one.client.RaiseEvent(9, 300);
    party.Run(0.1f);
    CHECK(two.messages.size() == 301);
    CHECK(one.client.InRoom());
}
