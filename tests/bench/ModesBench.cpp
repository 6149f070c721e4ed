// ./test bench modes, or some of them by a part of their names: ./test bench modes tower
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include "engine/Random.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/VictoryScreen.h"
#include "tests/InParallel.h"
#include "tests/bench/Bench.h"
#include "tests/bench/Modes.h"
#include "tests/game/backend/TestSession.h"

Mode::Mode(std::string name, std::vector<Start> levels, Way sensible, Way foolish)
    : name(std::move(name)),
      levels(std::move(levels)),
      sensible(std::move(sensible)),
      foolish(std::move(foolish)) {
    all.push_back(this);
}

std::vector<Mode::Start> ChallengeRuns(int challengeID) {
    std::vector<Mode::Start> runs;
    for (size_t day : {0, 1, 2})
        runs.push_back([=] {
            const auto& challenge = GamesparksData::DailyChallengesGS.at(challengeID);
            GameSettings::UseDefaultPlayer = challenge.UseDefaultPlayer;
            GameSettings::ChallengePlayed = true;
            GameSettings::ChapterToPlayID = challengeID * 100;
            SceneControl::Instance->PrepareRun(
                {.levels = challenge.LevelSequences.at(day).Levels,
                 .frame = challenge.FrameConfigurationID,
                 .poolTag = challenge.PoolTag,
                 .levelUps = challenge.CharacterLevelUpParametersID});
            SceneControl::Instance->LoadScene();
        });
    return runs;
}

namespace {
// "+" and the seconds for a victory, "-" and the seconds for a defeat, "?" for no end.
std::string Play(const Mode::Start& start, const Mode::Way& way, unsigned seed) {
    constexpr int longest = 10 * 60 * 60;
    TestSession session;
    session.ReachMenu();
    AdvanceFrames(5);
    Chance().Seed(seed);
    GamesparksData::PlayerData.RemainingRevives = 0;
    ScriptedPlayer hands;
    hands.reaction = 15;
    way(hands, seed);
    start();
    int played = 0;
    for (int frame = 0; frame < longest; ++frame) {
        hands.AdvanceFrame();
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
    InParallel all;
    int count = 0;
    for (const Mode* mode : Mode::all) {
        bool isAsked = Bench::words.empty() || std::ranges::any_of(Bench::words, [&](auto& word) {
                           return mode->name.find(word) != std::string::npos;
                       });
        if (!isAsked) continue;
        for (size_t level = 0; level < mode->levels.size(); ++level, ++count)
            for (bool isSensible : {true, false})
                for (unsigned seed = 1; seed <= runs; ++seed)
                    all.Add([=] {
                        std::string head = seed > 1
                                               ? ""
                                               : Text("\n    ", mode->name, " ", level + 1,
                                                      isSensible ? ", sensible:" : ", foolish:");
                        return head + Play(mode->levels[level],
                                           isSensible ? mode->sensible : mode->foolish, seed);
                    });
    }
    std::puts(all.Run().c_str());
    return count;
}
