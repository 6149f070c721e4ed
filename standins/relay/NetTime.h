// The network's clock, in milliseconds. Where a test moves it, delay, loss and time-outs count its
// frames and not the real time, so that they are the same in each run.
#pragma once

#include <cstdint>

class NetTime {
public:
    static uint32_t Now();
    static void Set(uint32_t milliseconds);  // from now on it stands still between these calls
    static void FollowRealTime();
    static bool IsSet();
};
