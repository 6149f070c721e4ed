// A run started from the menu, with a scripted player to play it.
#pragma once

#include "engine/sound/MusicPlayer.h"
#include "game/stage/sound/EliasController.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/menu/Menu.h"

class RunFromMenu : public Menu {
public:
    // Enters a challenge with the rooms of the given day, and waits until the mode has begun.
    template <class Condition>
    static void EnterChallenge(int challenge, size_t day, Condition hasBegun) {
        auto& days = GamesparksData::DailyChallengesGS.at(challenge).LevelSequences;
        for (auto& rooms : days) rooms.IsSequenceActive = &rooms == &days[day];
        PopupManager::Instance->ShowPopup("ChallengesPopup");
        AdvanceFrames(40);
        Tap(Text("Cards/", challenge, "/Enter").c_str());
        for (int left = 300; left > 0 && !hasBegun(); --left) AdvanceFrame();
        REQUIRE(hasBegun());
        CHECK(EliasController::Instance->object->Get<MusicPlayer>()->Latest().theme != "Menu");
    }
    // Repeats the test case for each of the three days.
    static size_t EachDay() {
        size_t day = 0;
        SUBCASE("the first day") {}
        SUBCASE("the second day") {
            day = 1;
        }
        SUBCASE("the third day") {
            day = 2;
        }
        return day;
    }
    template <class Condition>
    bool Until(Condition condition, int seconds = 150) {
        for (int left = seconds * 60; left > 0 && !condition(); --left)
            scriptedPlayer.AdvanceFrame();
        return condition();
    }
    static bool IsInMenu() { return Scenes::ActiveName() == "MenuScene"; }
    void GoHome() {
        scriptedPlayer.play = nullptr;
        REQUIRE(Until(IsInMenu));
        AdvanceFrames(60);
        PopupManager::Instance->HideAllPopups();
    }

    ScriptedPlayer scriptedPlayer;
};
