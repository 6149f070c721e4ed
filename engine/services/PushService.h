// Messages that the maker sends to a device.
#pragma once

#include <string>

#include "engine/Event.h"

class PushService {
public:
    static inline PushService* Instance = nullptr;  // the program's start sets it

    virtual ~PushService() = default;
    Event<const std::string&> tokenReceived;    // by which this device is reached
    Event<const std::string&> messageReceived;  // who has sent it
};
