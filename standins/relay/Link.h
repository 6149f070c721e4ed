// A socket and its connections to other processes. Messages arrive whole, and reliable ones in the
// order in which they were sent.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

struct _ENetEvent;
struct _ENetHost;
struct _ENetPeer;

struct LinkEvent {
    enum Kind { Opened, Closed, Message } kind = Message;
    int peer = 0;
    std::string bytes;
    int reason = 0;  // as given to Close; 0 if the connection was lost
};

class Link {
public:
    static constexpr int MaxPeers = 4095;
    static constexpr int MaxPeersPerAddress = 128;  // so that no one can take all places
    static constexpr int PeerTimeout =
        12000;  // milliseconds; after at most twice as long, the peer counts as lost
    // A peer that lets more pile up counts as lost at once. Games need less, even if they hang for
    // ten seconds in the busiest fight.
    static constexpr size_t MaxUnconfirmedBytes = 2 * 1024 * 1024;

    // Listens on this address and port; port 0 picks a free one. Throws if that fails.
    Link(const std::string& address, int port, int maxPeers);
    explicit Link();  // for a single outgoing connection
    ~Link();
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    int Port() const;
    bool Connect(const std::string& address, int port);  // false when there is no such address
    void Send(int peer, std::string_view message, bool isReliable);
    void SendOutgoing();
    // Disconnects at once. Messages just sent may be lost, and no event follows on this side.
    void Close(int peer, int reason);
    // Disconnects once everything sent has arrived; an event follows.
    void CloseLater(int peer, int reason);

    void Exchange();              // sends and receives everything pending
    bool Next(LinkEvent& event);  // takes the next event; false if there is none
    void Wait(int milliseconds);  // until something arrives
    int RoundTripTime(int peer) const;
    std::vector<int> PeersAtSameAddress(int peer) const;  // including itself

private:
    void Open(const std::string* address, int port, int maxPeers);
    void CloseRefusedPeers();
    void Take(const _ENetEvent& event);
    _ENetPeer* Peer(int number) const;

    _ENetHost* host = nullptr;
    std::vector<size_t> unconfirmedBytes;  // by peer
    std::deque<LinkEvent> arrived;
};
