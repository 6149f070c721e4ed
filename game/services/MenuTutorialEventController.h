// Stores the player's progress in each of the menu's lessons, and in each of their steps: 0 locked,
// 1 unlocked, 2 finished.
#pragma once

#include <string>

class MenuTutorialEventController {
public:
    static constexpr int Locked = 0, Unlocked = 1, Finished = 2;

    static int GetTutorialStatus(const std::string& id);
    static void UnlockInstruction(const std::string& ID);  // if it is locked
    static void Finish(const std::string& ID);
};
