#include "engine/Mailbox.h"

#include <vector>

#include "engine/Steps.h"

static std::vector<std::function<void()>> waiting;

void Mailbox::Post(std::function<void()> answer) {
    waiting.push_back(std::move(answer));
}

void Mailbox::Deliver() {
    std::vector<std::function<void()>> due = std::move(waiting);
    waiting.clear();
    for (auto& answer : due) Guarded(nullptr, "a Mailbox callback", answer);
}

void Mailbox::Clear() {
    waiting.clear();
}
