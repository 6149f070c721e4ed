// What flies from a run's rewards to the menu's top bar. Whatever arrives there starts the
// counting.
#pragma once

#include "engine/Component.h"

class MenuSceneTopBarRewardManager : public Component {
public:
    static inline Ref<MenuSceneTopBarRewardManager> Instance;

    // The top bar counts up while one is set, and clears it at the end.
    bool StartCoinTopBarAnim = false, StartXPTopBarAnim = false;
    bool CanSpawnCoins = false;  // coins fly to the bar

protected:
    void OnCreate() override {
        if (!Instance) Instance = this;
    }
};
