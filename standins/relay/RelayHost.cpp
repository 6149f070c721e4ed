#include "standins/relay/RelayHost.h"

#include <chrono>
#include <thread>

#include "standins/relay/NetTime.h"

RelayHost::RelayHost(const std::string& address, int port) : link(address, port, Link::MaxPeers) {}

void RelayHost::Wait(int milliseconds) {
    link.Wait(milliseconds);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void RelayHost::Step() {
    link.Exchange();
    int time = int(NetTime::Now());
    for (LinkEvent event; link.Next(event);) {
        switch (event.kind) {
            case LinkEvent::Opened:
                relay.Open(event.peer);
                EvictIdlePeer(event.peer);
                break;
            case LinkEvent::Closed:
                relay.Close(event.peer);
                break;
            case LinkEvent::Message:
                relay.Receive(event.peer, event.bytes, time);
                break;
        }
    }
    link.SendOutgoing();
}

// Makes room for a newcomer whose address has reached its limit. Otherwise a client that opens many
// connections would keep out others who share its address.
void RelayHost::EvictIdlePeer(int newcomer) {
    std::vector<int> peers = link.PeersAtSameAddress(newcomer);
    if (peers.size() > Link::MaxPeersPerAddress) relay.CutOffIdlest(peers);
}

void RelayHost::Send(int client, const std::string& message, bool isReliable) {
    link.Send(client, message, isReliable);
}

void RelayHost::CutOff(int client) {
    link.Close(client, int(DisconnectCause::Refused));
}
