// Opens the boss hunt from the menu, once a first chapter is beaten.
#pragma once

#include "engine/Component.h"

class BossHuntButton : public Component {
public:
    void InitializeButton() {}
    std::string GetRemainingTime() const { return ""; }  // to the next day's hunts
};
