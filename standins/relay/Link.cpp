#include "standins/relay/Link.h"

#include <enet/enet.h>
#include <linux/errqueue.h>
#include <linux/filter.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>
#include <ctime>
#include <stdexcept>

#include "engine/Text.h"
#include "standins/relay/Messages.h"
#include "standins/relay/NetTime.h"

static bool isTimeSet = false;
static uint32_t setTime = 0;

uint32_t NetTime::Now() {
    if (isTimeSet) return setTime;
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);  // keeps running while the machine sleeps
    return uint32_t(now.tv_sec * 1000 + now.tv_nsec / 1000000);
}
void NetTime::Set(uint32_t milliseconds) {
    isTimeSet = true;
    setTime = milliseconds;
}
void NetTime::FollowRealTime() {
    isTimeSet = false;
}
bool NetTime::IsSet() {
    return isTimeSet;
}

enum Channel { Ordered, Unordered, Channels };

static constexpr int SparePeers = 16;  // above an address's limit, until its idlest peer is evicted

// Makes the kernel drop datagrams of a length that we never send, before they take up room in the
// socket's small buffer. A single empty one would end the reading until the next step, and a few
// oversized ones would crowd out the rest.
static void FilterDatagramSizes(ENetSocket socket) {
    constexpr uint32_t Header = 8, Shortest = 4;
    sock_filter steps[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_LEN, 0),
        BPF_JUMP(BPF_JMP | BPF_JGE | BPF_K, Header + Shortest, 0, 2),
        BPF_JUMP(BPF_JMP | BPF_JGT | BPF_K, Header + ENET_HOST_DEFAULT_MTU, 1, 0),
        BPF_STMT(BPF_RET | BPF_K, ~0u),
        BPF_STMT(BPF_RET | BPF_K, 0),
    };
    sock_fprog filter{std::size(steps), steps};
    setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
}

static void SyncEnetTime() {
    if (NetTime::IsSet()) enet_time_set(NetTime::Now());
}

Link::Link() {
    Open(nullptr, 0, 1);
}

Link::Link(const std::string& address, int port, int maxPeers) {
    Open(&address, port, maxPeers);
}

void Link::Open(const std::string* address, int port, int maxPeers) {
    static const bool isReady = enet_initialize() == 0;
    ENetAddress own{ENET_HOST_ANY, enet_uint16(port)};
    if (address && enet_address_set_host(&own, address->c_str()) != 0)
        throw std::runtime_error("cannot resolve the address " + *address);
    SyncEnetTime();
    if (isReady) host = enet_host_create(address ? &own : nullptr, maxPeers, Channels, 0, 0);
    if (!host) throw std::runtime_error(Text("port ", port, " cannot be opened"));
    unconfirmedBytes.resize(maxPeers);
    // Messages above MaxMessageSize must still arrive, so that the receiver can cut off their
    // sender. This only stops endless ones.
    host->maximumPacketSize = host->maximumWaitingData = 8 * MaxMessageSize;
    host->duplicatePeers = MaxPeersPerAddress + SparePeers;
    FilterDatagramSizes(host->socket);
    // Makes the kernel report when nothing listens at an address any more: its process has ended.
    int yes = 1;
    setsockopt(host->socket, IPPROTO_IP, IP_RECVERR, &yes, sizeof yes);
}

Link::~Link() {
    for (size_t i = 0; i < host->peerCount; ++i) enet_peer_disconnect_now(&host->peers[i], 0);
    enet_host_destroy(host);
}

ENetPeer* Link::Peer(int number) const {
    return &host->peers[number];
}

int Link::Port() const {
    ENetAddress own{};
    enet_socket_get_address(host->socket, &own);
    return own.port;
}

static void SetPeerTimeout(ENetPeer* peer) {
    enet_peer_timeout(peer, ENET_PEER_TIMEOUT_LIMIT, Link::PeerTimeout, Link::PeerTimeout + 3000);
}

bool Link::Connect(const std::string& address, int port) {
    ENetAddress there{0, enet_uint16(port)};
    if (enet_address_set_host(&there, address.c_str()) != 0) return false;
    SyncEnetTime();
    ENetPeer* peer = enet_host_connect(host, &there, Channels, 0);
    if (!peer) return false;
    SetPeerTimeout(peer);
    return true;
}

void Link::Send(int peer, std::string_view message, bool isReliable) {
    constexpr size_t overhead = 100;  // many small packets are a burden, too
    int flags = isReliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    ENetPacket* packet = enet_packet_create(message.data(), message.size(), flags);
    size_t& waiting = unconfirmedBytes[peer];
    waiting += message.size() + overhead;
    packet->userData = &waiting;
    packet->freeCallback = [](ENetPacket* done) {
        *static_cast<size_t*>(done->userData) -= done->dataLength + overhead;
    };
    if (enet_peer_send(Peer(peer), isReliable ? Ordered : Unordered, packet) < 0)
        enet_packet_destroy(packet);  // the peer is disconnecting
    if (waiting <= MaxUnconfirmedBytes) return;
    Close(peer, 0);
    arrived.push_back({LinkEvent::Closed, peer, "", 0});
}

void Link::SendOutgoing() {
    SyncEnetTime();
    enet_host_flush(host);
}

void Link::Close(int peer, int reason) {
    enet_peer_disconnect_now(Peer(peer), reason);
}

void Link::CloseLater(int peer, int reason) {
    enet_peer_disconnect_later(Peer(peer), reason);
}

// Closes the connections to addresses where nothing listens any more.
void Link::CloseRefusedPeers() {
    for (;;) {
        sockaddr_in there{};
        char control[256];
        char start;  // of the packet; without room for it, this never ends on emulated processors
        iovec buffer{&start, 1};
        msghdr message{};
        message.msg_iov = &buffer;
        message.msg_iovlen = 1;
        message.msg_name = &there;
        message.msg_namelen = sizeof there;
        message.msg_control = control;
        message.msg_controllen = sizeof control;
        if (recvmsg(host->socket, &message, MSG_ERRQUEUE | MSG_DONTWAIT) < 0) return;
        for (cmsghdr* header = CMSG_FIRSTHDR(&message); header;
             header = CMSG_NXTHDR(&message, header)) {
            if (header->cmsg_level != IPPROTO_IP || header->cmsg_type != IP_RECVERR) continue;
            auto* error = reinterpret_cast<sock_extended_err*>(CMSG_DATA(header));
            if (error->ee_errno != ECONNREFUSED) continue;
            for (size_t i = 0; i < host->peerCount; ++i) {
                ENetPeer& peer = host->peers[i];
                if (peer.state == ENET_PEER_STATE_DISCONNECTED) continue;
                if (peer.address.host != there.sin_addr.s_addr) continue;
                if (peer.address.port != ntohs(there.sin_port)) continue;
                enet_peer_reset(&peer);
                arrived.push_back({LinkEvent::Closed, int(i), "", 0});
            }
        }
    }
}

void Link::Exchange() {
    SyncEnetTime();
    // A failure concerns only the one datagram that could not be sent or read, and a new connection
    // is reported before its first messages. In both cases there may be more to do.
    bool isDone = false;
    for (int tries = 0; tries < 1000 && !isDone; ++tries) {
        CloseRefusedPeers();
        ENetEvent event;
        int found = enet_host_service(host, &event, 0);
        isDone = found == 0 || (found > 0 && event.type == ENET_EVENT_TYPE_RECEIVE);
        for (; found > 0; found = enet_host_check_events(host, &event)) Take(event);
    }
}

// With every further attempt, the library waits twice as long for a confirmation. While the other
// side can be heard, that would only hold up everything behind the lost packets. But a packet that
// never gets through, say because a network on the way drops large ones, must end the connection.
static void ResendWithoutDelay(ENetPeer* peer, bool isSlow) {
    constexpr int mostAttempts = 20;       // a gap of several seconds uses up eight
    constexpr int mostBytes = 1000;        // after a burst, more would keep a slow connection busy
    constexpr int mostUnconfirmed = 1000;  // games have fewer; sorting more would take too long
    if (peer->nextTimeout == peer->host->serviceTime) return;  // done for an earlier message
    enet_uint32 interval = peer->roundTripTime + 4 * peer->roundTripTimeVariance;
    if (isSlow) interval *= 4;  // or the connection would be busy with repetitions
    auto resendSoon = [&](ENetOutgoingCommand* packet) {
        if (packet->sendAttempts <= mostAttempts)
            packet->roundTripTimeout = std::min(packet->roundTripTimeout, interval);
    };
    std::vector<ENetOutgoingCommand*> messages;
    ENetList& unconfirmed = peer->sentReliableCommands;
    for (auto at = enet_list_begin(&unconfirmed); at != enet_list_end(&unconfirmed);
         at = enet_list_next(at)) {
        auto* packet = reinterpret_cast<ENetOutgoingCommand*>(at);
        if (packet->command.header.channelID == Ordered)
            messages.push_back(packet);
        else
            resendSoon(packet);  // a ping, say: unconfirmed for too long, it ends the connection
        if (messages.size() > mostUnconfirmed) return;
    }
    std::ranges::sort(messages, [](auto* a, auto* b) {
        return int16_t(a->reliableSequenceNumber - b->reliableSequenceNumber) < 0;
    });
    int bytes = 0;
    for (ENetOutgoingCommand* packet : messages) {
        resendSoon(packet);
        bytes += packet->fragmentLength;
        if (bytes >= mostBytes) break;  // the newer ones wait for these anyway
    }
    peer->nextTimeout = peer->host->serviceTime;  // looks again at once
}

void Link::Take(const ENetEvent& event) {
    ENetPeer* peer = event.peer;
    LinkEvent& taken = arrived.emplace_back();
    taken.peer = int(peer - host->peers);
    // Unconfirmed packets are resent after the round-trip time plus four times its variance. The
    // variance has a lower limit because games confirm only once a frame, even on the fastest
    // connection, and an upper one because everything else waits for a lost packet. The round-trip
    // time is limited because a machine that was asleep confirms late, which says nothing about the
    // connection.
    constexpr uint32_t maxRoundTripTime = 500;
    bool isSlow = peer->roundTripTime >= maxRoundTripTime;
    peer->roundTripTime = std::min(peer->roundTripTime, maxRoundTripTime);
    peer->roundTripTimeVariance =
        std::clamp(peer->roundTripTimeVariance, 10u, 10u + peer->roundTripTime / 4);
    ResendWithoutDelay(peer, isSlow);
    switch (event.type) {
        case ENET_EVENT_TYPE_CONNECT:
            taken.kind = LinkEvent::Opened;
            SetPeerTimeout(peer);
            // A bad connection is no reason to drop even more of the unreliable packets.
            enet_peer_throttle_configure(peer, ENET_PEER_PACKET_THROTTLE_INTERVAL,
                                         ENET_PEER_PACKET_THROTTLE_SCALE, 0);
            break;
        case ENET_EVENT_TYPE_DISCONNECT:
            taken.kind = LinkEvent::Closed;
            taken.reason = int(event.data);
            break;
        default:
            taken.bytes.assign(reinterpret_cast<char*>(event.packet->data),
                               event.packet->dataLength);
            enet_packet_destroy(event.packet);
    }
}

bool Link::Next(LinkEvent& event) {
    if (arrived.empty()) return false;
    event = std::move(arrived.front());
    arrived.pop_front();
    return true;
}

void Link::Wait(int milliseconds) {
    enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
    enet_socket_wait(host->socket, &condition, milliseconds);
}

std::vector<int> Link::PeersAtSameAddress(int peer) const {
    std::vector<int> found;
    for (int i = 0; i < int(host->peerCount); ++i)
        if (Peer(i)->state == ENET_PEER_STATE_CONNECTED &&
            Peer(i)->address.host == Peer(peer)->address.host)
            found.push_back(i);
    return found;
}

int Link::RoundTripTime(int peer) const {
    return int(Peer(peer)->roundTripTime);
}
