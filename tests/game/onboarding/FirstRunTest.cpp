#include <doctest/doctest.h>

#include "engine/Preferences.h"
#include "game/onboarding/TutorialManager.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

TEST_CASE("A new player goes through the boot camp into the menu") {
    TestSession session(true);
    ScriptedPlayer player;
    std::string scene;
    int frames = 0;
    while (!IsSignedIn() || Scenes::ActiveName() != "MenuScene") {
        REQUIRE(++frames < 60 * 60 * 8);
        player.AdvanceFrame();
        if (std::exchange(scene, Scenes::ActiveName()) != Scenes::ActiveName())
            std::fprintf(stderr, "%d s: %s\n", frames / 60, Scenes::ActiveName().c_str());
    }
    CHECK(Preferences::GetInt("TUTORIAL_FINISH_KEY") == 1);
}
