// ./test bench modes plays all modes, or only those whose names contain a given word:
//     ./test bench modes tower "cart 2"
// With CHAPTER=4 in front, the player is equipped for that chapter instead of being new.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include "engine/Random.h"
#include "game/progression/ChallengesPopup.h"
#include "game/stage/Chapters.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/VictoryScreen.h"
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/bench/Modes.h"
#include "tests/bench/ReadyPlayer.h"

Mode::Mode(std::string name, std::vector<Start> levels, PlayStyle sensible, PlayStyle foolish)
    : name(std::move(name)),
      levels(std::move(levels)),
      sensible(std::move(sensible)),
      foolish(std::move(foolish)) {
    all.push_back(this);
}

int ChapterOfPlayer() {
    const char* chapter = std::getenv("CHAPTER");
    return chapter ? std::atoi(chapter) : 0;
}

std::vector<Mode::Start> ChallengeRuns(int challengeID) {
    std::vector<Mode::Start> runs;
    for (size_t day : {0, 1, 2})
        runs.push_back([=] {
            const auto& challenge = GamesparksData::DailyChallengesGS.at(challengeID);
            GameSettings::ChapterToPlayID = challengeID * ChaptersPerChallenge;
            ChallengesPopup::Begin(challenge.LevelSequences.at(day).Levels, challenge);
        });
    return runs;
}

namespace {
// Returns "+" and the seconds for a victory, "-" and the seconds for a defeat, "?" if it never
// ends.
std::string Play(const Mode::Start& start, const Mode::PlayStyle& style, unsigned seed) {
    constexpr int maxFrames = 10 * 60 * 60;
    ReadyPlayer session(std::max(ChapterOfPlayer(), 2));
    AdvanceFrames(5);
    Chance().Seed(seed);
    GamesparksData::PlayerData.RemainingRevives = 0;
    ScriptedPlayer player;
    player.reaction = 15;
    style(player, seed);
    start();
    int played = 0;
    for (int frame = 0; frame < maxFrames; ++frame) {
        player.AdvanceFrame();
        if (GameControl::Instance && !GameControl::Instance->IsPaused()) ++played;
        bool isWon = VictoryScreen::IsOpen();
        if (isWon || (DeathScreen::Instance && DeathScreen::Instance->IsInitialized))
            return Text(isWon ? " +" : " -", played / 60);
    }
    return " ?";
}
}  // namespace

BENCH(modes, "levels played") {
    constexpr unsigned runs = 12;
    ParallelRunner all;
    int count = 0;
    auto add = [&](const Mode& mode, size_t level, const std::string& name) {
        for (bool isSensible : {true, false})
            for (unsigned seed = 1; seed <= runs; ++seed)
                all.Add([=, &mode] {
                    std::string head =
                        Text("\n    ", name, isSensible ? ", sensible:" : ", foolish:");
                    return (seed > 1 ? "" : head) + Play(mode.levels[level],
                                                         isSensible ? mode.sensible : mode.foolish,
                                                         seed);
                });
    };
    for (const Mode* mode : Mode::all)
        for (size_t level = 0; level < mode->levels.size(); ++level) {
            std::string name = Text(mode->name, " ", level + 1);
            auto isPart = [&](auto& word) { return name.find(word) != std::string::npos; };
            if (!Bench::arguments.empty() && std::ranges::none_of(Bench::arguments, isPart))
                continue;
            add(*mode, level, name);
            ++count;
        }
    std::puts(all.Run().c_str());
    return count;
}
