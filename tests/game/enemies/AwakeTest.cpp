#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "engine/sound/SoundItem.h"
#include "game/GameSettings.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/IdleDetector.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"

// No other test notices an enemy that stops fighting, because it can be killed all the same.

// Returns the looping sounds that are still playing. For example, a clip may start footsteps again
// and again while nothing stops them, which soon fills the mixer.
static std::string LoopingSounds() {
    std::string names;
    for (const std::string& name : SoundItems::Names())
        if (SoundItems::Find(name)->loop > 0 && Sound::IsPlaying(name)) names += " " + name;
    return names;
}

// Fights for an undisturbed minute, one with twenty pauses, and one after them. In shared runs, a
// pause restarts the behaviour trees.
static std::string Fight(const std::string& kind, GameState state) {
    TestLog log;
    Room room({}, "Arena_Boss");
    GameSettings::GameState = state;
    room.Hero().Stats()->CurrentDamage = 0;
    IdleDetector watch(room.Put(kind));
    std::string faults;
    for (int minute : {1, 2, 3}) {
        watch.Restart();
        for (int frame = 1; frame <= 3600; ++frame) {
            if (minute == 2 && frame % 173 == 0) room.Pause(true);
            if (minute == 2 && frame % 173 == 6) room.Pause(false);
            AdvanceFrame();
            watch.Update();
        }
        if (minute != 2 && watch.WasIdleTooLong())
            faults += Text(kind, minute == 1 ? "" : " after pauses",
                           state == GameState::SinglePlayer ? "" : " together", "\n");
    }
    for (EnemyBehavior* enemy : Scenes::FindAll<EnemyBehavior>()) enemy->object->Destroy();
    room.RunUntil([] { return LoopingSounds().empty(); });  // its last shots may still be flying
    std::string sounds = LoopingSounds();
    return sounds.empty() ? faults : faults + kind + " leaves" + sounds + "\n";
}

// The remaining client has to continue whatever the other client had the enemy do.
static std::string FightAfterHostLeaves(const std::string& kind, float leavesAfter) {
    Together::Plan plan{{"Arena_Boss"}, {kind}, leavesAfter + 12};
    plan.killed = 0;
    plan.killedAfter = leavesAfter;
    plan.turn = [watch = std::optional<IdleDetector>()](Together::Turn& turn) mutable {
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (!enemy || !Player::Instance || !Player::Instance->HasStarted()) return;
        if (!watch) watch.emplace(enemy);
        watch->Update();
        if (watch->WasIdleTooLong()) turn.report = "sleeps";
    };
    Together fight(plan);
    if (!fight.HaveMet()) return kind + " was not there\n";
    bool sleeps = fight.HistoryOf(1).find("sleeps") != std::string::npos;
    return sleeps ? Text(kind, " when the other player has left after ", leavesAfter, " s\n") : "";
}

TEST_CASE("No enemy becomes idle in a fight or leaves a looping sound behind") {
    ParallelRunner fights;
    for (const std::string& kind : EnemyKinds())
        for (GameState state : {GameState::SinglePlayer, GameState::Multiplayer})
            fights.Add([=] { return Fight(kind, state); });
    CHECK(fights.Run() == "");
}

TEST_CASE("Every enemy keeps fighting when the host leaves" * doctest::test_suite("long")) {
    ParallelRunner fights;
    for (const std::string& kind : EnemyKinds())
        for (float leavesAfter : {2.4f, 3.2f, 5.5f})
            fights.Add([=] { return FightAfterHostLeaves(kind, leavesAfter); });
    CHECK(fights.Run() == "");
}
