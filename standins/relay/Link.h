// One socket with its connections to other processes: messages arrive whole, the reliable ones in
// the order in which they were sent.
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
    int reason = 0;  // given with Close; 0 when the other side was lost
};

class Link {
public:
    static constexpr int MostPeers = 4095;
    static constexpr int MostFromOneAddress = 128;  // so that nobody takes all places
    static constexpr int SilenceAllowed =
        12000;  // milliseconds; within twice as many it counts as gone

    // Listens on that address and port; port 0 takes a free one. Throws when it cannot be had.
    Link(const std::string& address, int port, int mostPeers);
    explicit Link();  // for one connection to elsewhere
    ~Link();
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    int Port() const;
    bool Connect(const std::string& address, int port);  // false when there is no such address
    void Send(int peer, std::string_view message, bool isReliable);
    void SendOutgoing();
    // At once; what was sent before may not arrive. No event tells of it here.
    void Close(int peer, int reason);
    // The same after everything sent has arrived; then comes the event.
    void CloseLater(int peer, int reason);

    void Exchange();              // sends and receives all there is to
    bool Next(LinkEvent& event);  // what has come
    void Wait(int milliseconds);  // until something comes
    int RoundTripTime(int peer) const;
    std::vector<int> Neighbours(int peer) const;  // all from its address, itself too

private:
    void Open(const std::string* address, int port, int mostPeers);
    void NoticeRefusals();
    void Take(const _ENetEvent& event);
    _ENetPeer* Peer(int number) const;

    _ENetHost* host = nullptr;
    std::deque<LinkEvent> arrived;
};
