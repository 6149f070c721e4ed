// Every boss by itself, at its place in a run, against somebody who moves and somebody who never
// does. ./test bench bosses: mid bosses take 30 to 45 seconds, last ones 40 to 60.
#include "engine/Random.h"
#include "game/bosses/core/BossSelector.h"
#include "tests/bench/Bench.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
struct Outcome {
    double seconds = 0, lost = 0;
};

// The hero hits as hard as one who has come that far, and is healed after each hit.
Outcome Fight(const Template<>& boss, const char* scene, float strength, bool standsStill) {
    constexpr int fights = 6, longest = 180 * 60;
    Outcome mean;
    for (int seed = 1; seed <= fights; ++seed) {
        Room room({boss}, scene);
        Chance().Seed(uint64_t(seed));
        PlayerParameters& stats = *room.Hero().Stats();
        stats.Level = 100;  // no level-ups
        stats.CurrentDamage = RoundToInt(float(stats.CurrentDamage) * strength);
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

using Bosses = std::vector<Template<EnemyBehavior>>;

Bosses OfPlace(const char* selector) {
    return Original(TemplateNamed<BossSelector>(selector))->Bosses();
}

double Longest(const Bosses& bosses, const char* scene, float strength) {
    double longest = 0;
    for (const Template<EnemyBehavior>& boss : bosses) {
        Outcome moving = Fight(Template<>(boss), scene, strength, false),
                standing = Fight(Template<>(boss), scene, strength, true);
        std::printf("    %s: %.0f s, lost %.0f by moving, %.0f by standing\n",
                    NameOf(boss.entry).c_str(), moving.seconds, moving.lost, standing.lost);
        longest = std::max(longest, moving.seconds);
    }
    return longest;
}
}  // namespace

BENCH(bosses_in_the_middle, "s") {
    return Longest(OfPlace("JungleMidBoss"), "Arena_Boss", 1);
}
BENCH(bosses_at_the_end, "s") {
    return Longest(OfPlace("JungleLastBoss"), "Jungle_Lagoon", 1);
}
// General Vizu waits for two, Private Choppy for whoever has just learnt to walk.
BENCH(bosses_elsewhere, "s") {
    return Longest({TemplateNamed<EnemyBehavior>("GeneralVizu"),
                    TemplateNamed<EnemyBehavior>("PrivateChoppy")},
                   "Arena_Boss", 1);
}
