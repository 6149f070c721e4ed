// The multiplayer service for a game that tests advance frame by frame. Its relay runs in the same
// process, one step per frame.
#pragma once

#include "standins/relay/NetTime.h"
#include "standins/relay/RelayClient.h"
#include "standins/relay/RelayHost.h"

struct RelayHostBase {  // a base, so that it exists before the client that connects to it
    RelayHost host;
};

class InProcessRelay : RelayHostBase, public RelayClient {
public:
    InProcessRelay() : RelayClient("127.0.0.1", host.Port()) { AdvanceClock(); }
    ~InProcessRelay() override { NetTime::FollowRealTime(); }

    int Port() const { return host.Port(); }  // for other clients
    void Dispatch() override {
        AdvanceClock();
        host.Step();
        RelayClient::Dispatch();
    }

private:
    void AdvanceClock() { NetTime::Set(++frame * 1000 / 60); }
    uint32_t frame = 60;
};
