// Answers from outside the game wait here for the next frame: never inside the call that asked, and
// in the order in which they were posted.
#pragma once

#include <functional>

class Mailbox {
public:
    static void Post(std::function<void()> answer);
    static void Deliver();
    static void Clear();
};
