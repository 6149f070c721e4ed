// A player with the equipment earned before a chapter, from content/players; for the jungle, a new
// player.
#pragma once

#include "engine/Content.h"
#include "tests/game/backend/TestSession.h"

class ReadyPlayer : public TestSession {
public:
    explicit ReadyPlayer(int chapter) {
        const char* const files[] = {nullptr, "ready-for-desert", "ready-for-snow",
                                     "ready-for-city"};
        if (const char* file = files[chapter - 2]) {
            auto player = ReadFile(Text(Content::Folder(), "/players/", file, ".json"));
            WriteFile(folder + "/backend/player.json", *player);
            Restart();
        }
        ReachMenu();
    }
};
