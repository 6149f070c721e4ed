// Chooses the arena of today's boss hunt.
#pragma once

#include <string>

class BossHuntInitializer {
public:
    static inline std::string SceneToLoad;
    static void InitializeBossHunt() {}
};
