// There is no network to ask: what can be reached is the backend inside the game.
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
