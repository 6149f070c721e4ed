// The relay as a process of its own, so that a room outlives every game in it.
#pragma once

#include <string>

#include "standins/relay/Messages.h"

struct RelayPlace {  // only this machine can reach it, unless told otherwise
    std::string address = "127.0.0.1";
    int port = DefaultRelayPort;

    bool IsHere() const { return address.starts_with("127."); }
};

// Runs it until it is ended, or until the last player has left. Throws when the port is taken.
void RunRelay(const RelayPlace& place, bool endsWhenEmpty);

// Starts one that ends by itself. If another listens there, this one gives way.
void StartRelayProcess(const RelayPlace& place);
