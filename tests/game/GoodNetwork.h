// A network that always answers, installed while this exists. Without it, the game is offline as
// soon as it returns to the foreground for the first time.
#pragma once

#include "engine/Mailbox.h"
#include "engine/services/PingService.h"

struct GoodNetwork : PingService {
    GoodNetwork() { Instance = this; }
    ~GoodNetwork() override { Instance = nullptr; }
    void Ping(const std::string&, std::function<void(bool)> answer) override {
        Mailbox::Post([answer] { answer(true); });
    }
};
