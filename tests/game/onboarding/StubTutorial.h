// A tutorial that leads nowhere, for tests that only need one to be running.
#pragma once

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/onboarding/TutorialManager.h"

inline TutorialManager* StubTutorial() {
    auto* tutorial = Scenes::NewObject("Tutorial")->Add<TutorialManager>();
    tutorial->SetEnabled(false);
    TutorialManager::Instance = tutorial;
    return tutorial;
}

inline const std::vector<std::string> TutorialRooms{"TutorialLevel_01", "TutorialLevel_02",
                                                    "TutorialLevel_03", "TutorialLevel_04",
                                                    "TutorialLevel_05", "TutorialLevel_06"};

// As in the real tutorial, the player isn't signed in, and no table describes the room.
inline TutorialManager* EnterTutorialRoom(const std::string& room) {
    StartOver();
    for (const char* services : {"KeptServices", "TemplateRegistry"})
        Create(TemplateNamed(services));
    TutorialManager* tutorial = StubTutorial();
    tutorial->object->KeepAcrossScenes();
    tutorial->WeatherID = "JUNGLE";
    tutorial->TutorialScenes = TutorialRooms;
    tutorial->ActiveScene = int(std::ranges::find(TutorialRooms, room) - TutorialRooms.begin()) + 1;
    tutorial->PauseGateAtBeginning = false;
    Scenes::Load(room);
    return tutorial;
}
