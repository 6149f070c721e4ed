// How far the player has come with each lesson of the menu: 0 locked, 1 open, 2 finished. As long
// as nobody gives lessons, all are.
#pragma once

#include <string>

class MenuTutorialEventController {
public:
    static int GetTutorialStatus(const std::string&) { return 2; }
    static void UnlockInstruction(const std::string&) {}
};
