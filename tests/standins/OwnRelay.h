// The other players' service for a game that tests move on frame by frame: its relay lives one step
// with each of them.
#pragma once

#include "standins/relay/NetTime.h"
#include "standins/relay/RelayClient.h"
#include "standins/relay/RelayHost.h"

struct RelayHere {  // before the client that calls it
    RelayHost host;
};

class OwnRelay : RelayHere, public RelayClient {
public:
    OwnRelay() : RelayClient("127.0.0.1", host.Port()) { MoveClock(); }
    ~OwnRelay() override { NetTime::FollowRealTime(); }

    int Port() const { return host.Port(); }  // for partners
    void Dispatch() override {
        MoveClock();
        host.Step();
        RelayClient::Dispatch();
    }

private:
    void MoveClock() { NetTime::Set(++frame * 1000 / 60); }
    uint32_t frame = 60;
};
