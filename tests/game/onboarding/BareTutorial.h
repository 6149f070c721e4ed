// For tests that only want a tutorial to run: this one leads nowhere.
#pragma once

#include "engine/Scenes.h"
#include "game/onboarding/TutorialManager.h"

inline TutorialManager* BareTutorial() {
    auto* tutorial = Scenes::NewObject("Tutorial")->Add<TutorialManager>();
    tutorial->SetEnabled(false);
    TutorialManager::Instance = tutorial;
    return tutorial;
}
