// Push messages from the developer to the device.
#pragma once

#include <string>

#include "engine/Event.h"

class PushService {
public:
    static inline PushService* Instance = nullptr;  // set at startup

    virtual ~PushService() = default;
    Event<const std::string&> tokenReceived;    // the token that addresses this device
    Event<const std::string&> messageReceived;  // the sender of the message
};
