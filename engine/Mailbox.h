// Holds answers from outside the game until the next frame, so that they never arrive inside the
// call that asked. They are delivered in the order in which they were posted.
#pragma once

#include <functional>

class Mailbox {
public:
    static void Post(std::function<void()> answer);
    static void Deliver();
    static void Clear();
};
