// A network that answers, in its place while this lives. Without one the game is offline from the
// first time on that it comes back to the foreground.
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
