#include <doctest/doctest.h>

#include <sstream>

#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "tests/ParallelRunner.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

// Reports how strong the player's own hero is. One of the two finds power-ups at his feet.
static void TakePowerups(Together::Turn& now, int taker) {
    constexpr int damage = 20;  // so that the fight lasts
    static int frames = 0;
    Player* hero = Player::Instance.Get();
    if (!hero || !hero->HasStarted()) return;
    PlayerParameters& stats = *hero->Stats();
    if (++frames == 1) stats.CurrentDamage = damage;
    if (frames == 60 && now.player == taker)
        for (const char* pickup : {"PickupGiant", "PickupQuadDamage", "PickupHaste"})
            Create(TemplateNamed(pickup), hero->object->Position());
    bool isLarge = hero->object->LocalScale().x > 1.5f;
    if (isLarge && stats.CurrentDamage == 2 * damage) now.report = "strong";
    if (!isLarge && stats.CurrentDamage == damage) now.report = "himself";
}

// Leaves out sounds that only one of them is meant to hear.
static std::string DifferencesSeen(const Together& run) {
    std::istringstream lines(run.Differences());
    std::string seen, line;
    while (std::getline(lines, line))
        if (line.find(" has heard ") == line.npos) seen += line + "\n";
    return seen;
}

TEST_CASE("Power-ups strengthen only the player who takes them, and both see the same fight") {
    ParallelRunner runs;
    for (int taker : {0, 1}) {
        runs.Add([=] {
            Together::Plan plan{{"Jungle_Clearing"}, {"Pepper", "Beety", "Beety"}, 18};
            plan.turn = [=](Together::Turn& now) { TakePowerups(now, taker); };
            Together run(plan);
            std::string errors = DifferencesSeen(run);
            std::string taken = run.HistoryOf(taker), other = run.HistoryOf(1 - taker);
            if (taken != "Jungle_Clearing himself strong himself ")
                errors += Text("player ", taker, " was ", taken, "\n");
            if (other != "Jungle_Clearing himself ")
                errors += Text("player ", 1 - taker, " was ", other, "\n");
            return errors;
        });
    }
    CHECK(runs.Run() == "");
}
