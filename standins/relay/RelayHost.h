// A relay that listens on a port.
#pragma once

#include "standins/relay/Link.h"
#include "standins/relay/Relay.h"

class RelayHost : Relay::Network {
public:
    // Port 0 picks a free one. Throws if the port is taken.
    explicit RelayHost(const std::string& address = "127.0.0.1", int port = 0);

    int Port() const { return link.Port(); }
    void Step();  // handles everything received so far
    // Waits until something arrives, and a moment longer for whatever comes with it: a step costs
    // the same for one message as for many.
    void Wait(int milliseconds);
    bool IsEmpty() const { return relay.IsEmpty(); }

private:
    void EvictIdlePeer(int newcomer);
    void Send(int client, const std::string& message, bool isReliable) override;
    void CutOff(int client) override;

    Link link;
    Relay relay{*this};
};
