// Game modes other than normal runs, each played by a sensible and by a foolish player. The
// sensible one should win at least 8 of 12 runs, the foolish one at most 5. Each mode has a file
// that defines how the two play:
//     static Mode runner("runner", ChallengeRuns(2), Sensible, Foolish);
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/game/ScriptedPlayer.h"

class Mode {
public:
    using Start = std::function<void()>;  // starts one level from the menu
    using PlayStyle =
        std::function<void(ScriptedPlayer& player, unsigned seed)>;  // prepares the player

    Mode(std::string name, std::vector<Start> levels, PlayStyle sensible, PlayStyle foolish);

    const std::string name;
    const std::vector<Start> levels;
    const PlayStyle sensible, foolish;

    static inline std::vector<const Mode*> all;
};

// The chapter that the player is equipped for; 0 for a new player.
int ChapterOfPlayer();

// The three days of a challenge, without paying its ticket.
std::vector<Mode::Start> ChallengeRuns(int challengeID);
