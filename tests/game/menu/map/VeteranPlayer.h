// The menu of a player who has beaten three chapters and is playing the fourth.
#pragma once

#include "engine/Content.h"
#include "tests/game/backend/TestSession.h"

class VeteranPlayer : public TestSession {
public:
    VeteranPlayer() {
        Preferences::SetInt("FINISH_TUTORIAL_ALL", 1);
        auto player = ReadFile(Content::Folder() + "/players/rich.json");
        REQUIRE(WriteFile(folder + "/backend/player.json", *player));
        RestartAndReachMenu();
    }
    void RestartAndReachMenu() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }
};
