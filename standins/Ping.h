// Replaces a real ping: reports whether the backend inside the game is available.
#pragma once

#include "engine/Mailbox.h"
#include "engine/services/BackendService.h"
#include "engine/services/PingService.h"

class LocalPing : public PingService {
public:
    void Ping(const std::string&, std::function<void(bool)> answer) override {
        Mailbox::Post([answer = std::move(answer)] {
            answer(BackendService::Instance && BackendService::Instance->IsAvailable());
        });
    }
};
