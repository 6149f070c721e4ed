// A boss a day for players who have beaten their first chapter. Nobody hunts yet.
#pragma once

#include "engine/Component.h"

class BossHuntButton : public Component {
public:
    void InitializeButton() {}
};

class BossHuntInitializer {
public:
    static inline std::string SceneToLoad;
};
