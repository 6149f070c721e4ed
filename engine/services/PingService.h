// Asks a host of the network for a sign of life.
#pragma once

#include <functional>
#include <string>

class PingService {
public:
    static inline PingService* Instance = nullptr;  // the program's start sets it

    virtual ~PingService() = default;
    // The answer comes in a later frame; without a network perhaps never.
    virtual void Ping(const std::string& address, std::function<void(bool isAlive)> answer) = 0;
};
