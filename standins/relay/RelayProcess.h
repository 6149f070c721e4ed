// Runs the relay as a separate process, so that a room outlives every game in it.
#pragma once

#include <string>

#include "standins/relay/Messages.h"

struct RelayAddress {  // only reachable from this machine by default
    std::string address = "127.0.0.1";
    int port = DefaultRelayPort;

    bool IsLocalhost() const { return address.starts_with("127."); }
};

// Runs the relay until it is killed or, if `endsWhenEmpty`, until the last player has left. Throws
// if the port is taken.
void RunRelay(const RelayAddress& endpoint, bool endsWhenEmpty);

// Starts a relay that ends by itself. If one is already listening there, the new one exits.
void StartRelayProcess(const RelayAddress& endpoint);
