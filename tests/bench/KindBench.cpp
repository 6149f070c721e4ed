// Every kind of enemy by itself, four of it against somebody who moves and somebody who never does.
// ./test bench kinds: look at your enemy's line before and after a change.
#include "engine/Random.h"
#include "tests/bench/Bench.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
struct Outcome {
    double seconds = 0, lost = 0;
};

Outcome Fight(const Template<>& kind, bool standsStill) {
    constexpr int fights = 8, longest = 90 * 60;
    Outcome mean;
    for (int seed = 1; seed <= fights; ++seed) {
        Room room(std::vector<Template<>>(4, kind), "Arena_Party");
        // Nobody here walks round stones to hit who stands.
        for (SceneObject* stone : Scenes::FindAllByTag("Walls")) stone->Destroy();
        Chance().Seed(uint64_t(seed));
        ScriptedPlayer player;
        player.standsStill = standsStill;
        player.reaction = 15;
        int health = room.HeroHealth(), frames = 0;
        for (; frames < longest && !room.Stage().EndStageFlag; ++frames) player.AdvanceFrame();
        mean.seconds += frames / 60.0 / fights;
        mean.lost += double(health - room.HeroHealth()) / fights;
    }
    return mean;
}
}  // namespace

BENCH(kinds_lost_by_standing, "health a room") {
    double most = 0;
    for (const std::string& name : EnemyKinds()) {
        Outcome moving = Fight(TemplateNamed(name), false),
                standing = Fight(TemplateNamed(name), true);
        std::printf("    %s: %.0f s, lost %.0f by moving, %.0f by standing\n", name.c_str(),
                    moving.seconds, moving.lost, standing.lost);
        most = std::max(most, standing.lost);
    }
    return most;
}
