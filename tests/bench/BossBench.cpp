// Every boss by itself, at its place in a run, against somebody who moves and somebody who never
// does. ./test bench bosses: mid bosses take 30 to 45 seconds, last ones 40 to 60.
#include "engine/Random.h"
#include "tests/InParallel.h"
#include "tests/bench/Bench.h"
#include "tests/game/Chapters.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
struct Outcome {
    double seconds = 0, lost = 0;
};

// The hero is healed after each hit.
Outcome Fight(const Template<>& boss, const char* scene, const Chapter& chapter, bool standsStill) {
    constexpr int fights = 6, longest = 180 * 60;
    Outcome mean;
    for (int seed = 1; seed <= fights; ++seed) {
        Room room({boss}, scene);
        Chance().Seed(uint64_t(seed));
        MakeHeroReadyFor(chapter);
        PlayerParameters& stats = *room.Hero().Stats();
        stats.Level = 100;  // no level-ups
        ScriptedPlayer player;
        player.standsStill = standsStill;
        player.reaction = 15;
        for (int frames = 0; frames < longest && !room.Stage().EnemyDictionary.IsEmpty();
             ++frames) {
            player.AdvanceFrame();
            mean.lost += double(stats.MaxHealth - stats.CurrentHP) / fights;
            mean.seconds += room.Stage().IsPaused() ? 0 : FrameTime() / fights;
            stats.CurrentHP = stats.MaxHealth;
        }
    }
    return mean;
}

// Those who have a template, or only the one who is asked for.
class Fights {
public:
    void Add(const char* place, const std::vector<std::string>& bosses, const char* scene,
             const Chapter& chapter) {
        for (const std::string& name : bosses) {
            if (std::ranges::count(known, name) == 0) continue;
            ++count;
            all.Add([=, &chapter] {
                Outcome moving = Fight(TemplateNamed(name), scene, chapter, false),
                        standing = Fight(TemplateNamed(name), scene, chapter, true);
                return Text("    ", chapter.name, ", ", place, ": ", name, " ",
                            std::lround(moving.seconds), " s, lost ", std::lround(moving.lost),
                            " by moving, ", std::lround(standing.lost), " by standing\n");
            });
        }
    }
    double Run() {
        std::fputs(all.Run().c_str(), stdout);
        return count;
    }

private:
    const std::vector<std::string> known = Bosses();
    InParallel all;
    int count = 0;
};
}  // namespace

BENCH(bosses, "of them") {
    Fights fights;
    for (const Chapter& chapter : Chapters) {
        fights.Add("mid", BossesOf(chapter, "Mid"), "Arena_Boss", chapter);
        fights.Add("last", BossesOf(chapter, "Last"), chapter.lastRoom, chapter);
    }
    // Whoever is hunted has the health that the hunt gives him, and Choppy meets beginners.
    fights.Add("hunted", Original(TemplateNamed<BossSelector>("HuntedBoss"))->AllBosses, "BossHunt",
               Chapters[0]);
    fights.Add("tutorial", {"PrivateChoppy"}, "Arena_Boss", Chapters[0]);
    return fights.Run();
}
