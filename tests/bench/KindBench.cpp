// Four enemies of each kind, fought by a player who moves and by one who never does.
// ./test bench kinds: compare the line of your enemy before and after a change.
#include "engine/Random.h"
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
struct Outcome {
    double seconds = 0, lost = 0;
};

Outcome Fight(const Template<>& kind, bool standsStill) {
    constexpr int fights = 8, maxFrames = 90 * 60;
    Outcome mean;
    for (int seed = 1; seed <= fights; ++seed) {
        Room room(std::vector<Template<>>(4, kind), "Arena_Party");
        // An enemy and a player who both stand still could never hit each other past a stone.
        for (SceneObject* stone : Scenes::FindAllByTag("Walls")) stone->Destroy();
        Chance().Seed(uint64_t(seed));
        ScriptedPlayer player;
        player.standsStill = standsStill;
        player.reaction = 15;
        int health = room.HeroHealth(), frames = 0;
        auto isOver = [&] { return room.Stage().EndStageFlag || room.Hero().PlayerDied; };
        for (; frames < maxFrames && !isOver(); ++frames) player.AdvanceFrame();
        mean.seconds += frames / 60.0 / fights;
        mean.lost += double(health - room.HeroHealth()) / fights;
    }
    return mean;
}
}  // namespace

BENCH(kinds, "of them") {
    ParallelRunner all;
    std::vector<std::string> kinds = EnemyKinds();
    for (const std::string& name : kinds)
        all.Add([=] {
            Outcome moving = Fight(TemplateNamed(name), false),
                    standing = Fight(TemplateNamed(name), true);
            return Text("    ", name, ": ", std::lround(moving.seconds), " s, lost ",
                        std::lround(moving.lost), " by moving, ", std::lround(standing.lost),
                        " by standing\n");
        });
    std::fputs(all.Run().c_str(), stdout);
    return double(kinds.size());
}
