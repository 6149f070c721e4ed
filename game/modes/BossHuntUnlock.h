// Keeps the boss hunt shut until the player has beaten a first chapter.
#pragma once

#include "engine/Component.h"

class BossHuntUnlock : public Component {
public:
    static inline bool IsUnlocked = false;
};
