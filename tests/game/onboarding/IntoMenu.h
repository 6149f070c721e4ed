// Plays through the tutorial and anything else that comes before the menu.
#pragma once

#include "game/onboarding/TutorialManager.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

inline bool IsInMenu() {
    return IsSignedIn() && Scenes::ActiveName() == "MenuScene";
}

// `watch` is called after each frame of the tutorial.
inline void PlayIntoMenu(
    ScriptedPlayer player = {}, const std::function<void()>& watch = [] {}) {
    for (int frame = 0; !IsInMenu(); ++frame) {
        REQUIRE(frame < 60 * 60 * 8);
        player.AdvanceFrame();
        if (TutorialManager::Instance) watch();
    }
}
