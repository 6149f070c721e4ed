#include <doctest/doctest.h>

#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/StartOver.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/FinishedTutorial.h"
#include "tests/game/ScriptedPlayer.h"

// A hash of the positions of all objects.
static size_t Fingerprint() {
    std::string state;
    for (SceneObject* object : Scenes::AllObjects()) {
        Vector3 position = object->Position();
        state += Text(object->name, position.x, position.y, position.z);
    }
    return std::hash<std::string>()(state);
}

TEST_CASE("A whole run can be played, and the same seed gives the same run") {
    std::vector<size_t> runs[2];
    for (std::vector<size_t>& run : runs) {
        StartOver();
        Preferences::RemoveAll();  // both runs see the menu for the first time
        StoreFinishedTutorial();
        Chance().Seed(11);
        int frames = ScriptedPlayer().PlayRun(60 * 60 * 5, [&run] {
            if (FrameNumber() % 30 == 0) run.push_back(Fingerprint());
        });
        CHECK(frames > 60 * 30);
    }
    CHECK(runs[0] == runs[1]);
    StartOver();
}
