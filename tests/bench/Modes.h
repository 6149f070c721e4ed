// The other games, each played by somebody sensible and by somebody foolish. The sensible one
// should win at least 8 of 12 runs, the foolish one at most 5. A file of each game says how they
// play:
//     static Mode runner("runner", ChallengeRuns(2), Sensible, Foolish);
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/game/ScriptedPlayer.h"

class Mode {
public:
    using Start = std::function<void()>;  // of one level, from the menu
    using Way = std::function<void(ScriptedPlayer& hands, unsigned seed)>;  // taught beforehand

    Mode(std::string name, std::vector<Start> levels, Way sensible, Way foolish);

    const std::string name;
    const std::vector<Start> levels;
    const Way sensible, foolish;

    static inline std::vector<const Mode*> all;
};

// For which chapter whoever plays is ready; 0 for a new player.
int ChapterOfPlayer();

// A challenge's three days, without its ticket.
std::vector<Mode::Start> ChallengeRuns(int challengeID);
