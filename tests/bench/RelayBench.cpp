#include <algorithm>
#include <ctime>
#include <deque>

#include "engine/Text.h"
#include "standins/relay/NetTime.h"
#include "standins/relay/RelayHost.h"
#include "tests/bench/Bench.h"

static double WorkedMilliseconds() {  // CPU time of this thread, so other programs don't count
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec * 1e3 + time.tv_nsec * 1e-6;
}

namespace {
// Almost as many players as one address may have, two per room.
class Crowd {
public:
    static constexpr int Members = 125;

    Crowd(int port, int number)
        : port(port), number(number), link(Text("127.0.1.", number), 0, Members) {}

    void ConnectAll() {
        for (int i = 0; i < Members; ++i) link.Connect("127.0.0.1", port);
    }
    bool IsPresent() const { return players.size() == Members; }

    void Advance(int now) {  // one millisecond
        link.Exchange();
        for (LinkEvent event; link.Next(event);) {
            if (event.kind == LinkEvent::Opened) {
                SendReliable(event.peer, ToRelay::Hello,
                             ByteWriter().Int(RelayVersion).Text("").Text("").Text(""));
                SendReliable(event.peer, ToRelay::JoinRandom, ByteWriter().Byte(2).Properties({}));
            } else if (event.bytes[0] == char(ToClient::Joined)) {
                players.push_back(event.peer);
            } else if (event.bytes[0] == char(ToClient::JoinFailed)) {
                SendReliable(event.peer, ToRelay::CreateRoom,
                             ByteWriter()
                                 .Text("")
                                 .Byte(2)
                                 .Bool(true)
                                 .Bool(true)
                                 .Bool(false)
                                 .Properties({})
                                 .Byte(0));
            }
        }
        for (int player : players) {  // 15 times a second: a pose, or every fifth time a call
            int turn = number * Members + player + now;
            if (turn % (1000 / 15) != 0) continue;
            bool isCall = turn / (1000 / 15) % 5 == 0;
            link.Send(player, isCall ? call : pose, isCall);
        }
        link.SendOutgoing();
    }

private:
    void SendReliable(int peer, ToRelay kind, const ByteWriter& message) {
        link.Send(peer, ByteWriter().Byte(int(kind)).Raw(message.bytes).bytes, true);
    }

    int port, number;
    Link link;
    std::vector<int> players;
    const std::string call = ByteWriter()
                                 .Byte(int(ToRelay::Event))
                                 .Byte(200)
                                 .Byte(0)
                                 .Byte(0)
                                 .Int(0)
                                 .Typed(Values{1001, "SyncBettyMove", true})
                                 .bytes;
    const std::string pose = ByteWriter()
                                 .Byte(int(ToRelay::Observed))
                                 .Typed(Values{1001, Vector3{5, 0, 5}, Quaternion{}, 100, 120})
                                 .bytes;
};
}  // namespace

// The number of two-player rooms that one core can serve without ever falling 5 ms behind, with 15
// messages a second from each player.
BENCH(relay_rooms, "rooms") {
    int now = 0;
    NetTime::Set(now);
    RelayHost host;
    std::deque<Crowd> crowds;
    constexpr int Step = 250;
    int rooms = 0;
    for (double worst = 0; rooms + Step <= Link::MaxPeers / 2; rooms += Step) {
        double late = 0;  // milliseconds the relay is behind
        for (int came = 0; came < 2 * Step; came += Crowd::Members)
            crowds.emplace_back(host.Port(), int(crowds.size()) + 1).ConnectAll();
        for (int left = 1000; left > 0; left -= std::ranges::all_of(crowds, &Crowd::IsPresent)) {
            NetTime::Set(++now);
            for (Crowd& crowd : crowds) crowd.Advance(now);
            double began = WorkedMilliseconds();
            host.Step();
            late = std::max(late - 1, 0.0) + WorkedMilliseconds() - began;
            if (left < 500) worst = std::max(worst, late);
        }
        if (worst >= 5) break;
    }
    NetTime::FollowRealTime();
    return rooms;
}
