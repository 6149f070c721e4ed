// Checks whether a network host responds.
#pragma once

#include <functional>
#include <string>

class PingService {
public:
    static inline PingService* Instance = nullptr;  // set at startup

    virtual ~PingService() = default;
    // The answer comes in a later frame, or perhaps never if there is no network.
    virtual void Ping(const std::string& address, std::function<void(bool isAlive)> answer) = 0;
};
