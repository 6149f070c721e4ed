// The network's clock, in milliseconds. Tests can set it, so that delays, losses and timeouts
// follow their frames instead of real time, and are the same in every run.
#pragma once

#include <cstdint>

class NetTime {
public:
    static uint32_t Now();
    static void Set(uint32_t milliseconds);  // from then on, it stands still between calls
    static void FollowRealTime();
    static bool IsSet();
};
