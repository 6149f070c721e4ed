#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/stage/waves/WaveControl.h"
#include "tests/game/Room.h"

namespace {
// Three waves, of four, three and three enemies. They die only when the test kills them.
struct Waves : Room {
    Waves() : Room({}, "Arena_Wave") { Hero().InvincibilityStarActivated = true; }
    WaveControl& Control() { return *WaveControl::Instance; }
    void StepForward() {
        Hero().object->SetPosition({5.5f, 0, -3});
        AdvanceFrames(3);
        Hero().object->SetPosition({5.5f, 0, -5});
    }
    size_t ListedEnemies() { return Stage().EnemyDictionary.Size(); }
    size_t ActiveEnemies() { return Scenes::FindAll<EnemyBehavior>().size(); }
    void Run(float seconds) {
        for (int frame = 0; frame < int(seconds * 60); ++frame) {
            AdvanceFrame();
            for (auto& [object, enemy] : Stage().EnemyDictionary)
                enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
        }
    }
    void KillAll() {
        for (auto& [object, enemy] : Stage().EnemyDictionary) enemy->Stats()->CurrentHP = 0;
    }
};
}  // namespace

TEST_CASE_FIXTURE(Waves, "Waves begin with the hero's first steps and end with the last enemy") {
    Run(3);
    CHECK(ListedEnemies() == 0);
    CHECK_FALSE(Stage().EndStageFlag);
    StepForward();
    for (size_t count : {4, 3, 3}) {
        int wave = Control().CurrentWaveIndex;
        CHECK(RunUntil([&] { return ListedEnemies() > 0; }, 5) ==
              doctest::Approx(1.4).epsilon(0.1));
        CHECK(ListedEnemies() == count);
        CHECK(ActiveEnemies() == 0);
        Stage().InitializeLevelParameters();  // as when an enemy splits
        CHECK(ListedEnemies() == count);
        StepForward();  // no longer has any effect
        Run(0.5f);
        CHECK(ActiveEnemies() == count);
        size_t index = 0;
        for (auto& [object, enemy] : Stage().EnemyDictionary) {
            CHECK(object->name.ends_with(Text("_", wave, index++)));
            CHECK(enemy->HealthBar()->IsShown());
        }
        CHECK(Control().CurrentWaveIndex == wave + 1);
        KillAll();
        AdvanceFrames(5);
        CHECK(Stage().EndStageFlag == (wave == 2));
    }
}

TEST_CASE_FIXTURE(Waves,
                  "Pauses and the hero's death stop a wave's countdown, and it spawns only once") {
    StepForward();
    Run(2);
    REQUIRE(ListedEnemies() == 4);
    float remaining = Control().RemainingWaveTimer;
    for (bool isPaused : {true, false}) {
        Pause(isPaused);
        Hero().PlayerDied = !isPaused;
        Run(1);
        CHECK(Control().RemainingWaveTimer == remaining);
    }
    Hero().PlayerDied = false;
    Control().RemainingWaveTimer = 6.5f;
    SoundLog::Clear();
    Run(6);
    CHECK(SoundLog::Count("Countdown") >= 5);
    Run(1);
    Pause(true);  // the next wave's markers are already shown
    Run(3);
    CHECK(ListedEnemies() == 4);
    Pause(false);
    Run(0.5f);
    CHECK(ListedEnemies() == 7);
    CHECK(Control().CurrentWaveIndex == 2);
}

TEST_CASE_FIXTURE(Waves,
                  "In rooms with breaks, beating a wave cuts the countdown to four seconds") {
    ReadRecord(Control(), Json{{"_spawnNextWaveIfAllEnemiesAreDead", false}});
    StepForward();
    Run(2);
    KillAll();
    AdvanceFrames(2);
    CHECK(Control().RemainingWaveTimer == doctest::Approx(4).epsilon(0.05));
    Run(2);
    CHECK(Control().RemainingWaveTimer == doctest::Approx(2).epsilon(0.05));
    CHECK(RunUntil([&] { return ListedEnemies() > 0; }) == doctest::Approx(3.4).epsilon(0.1));
}

TEST_CASE_FIXTURE(Waves, "The first enemy of one wave is sure to drop a heart") {
    StepForward();
    int guaranteedHearts = 0;
    for (int wave = 0; wave < 3; ++wave) {
        RunUntil([&] { return ListedEnemies() > 0; });
        for (auto& [object, enemy] : Stage().EnemyDictionary) {
            if (enemy->Stats()->HeartDropChance < 100) continue;
            ++guaranteedHearts;
            CHECK(enemy->WillDropHeal);
            CHECK(object->name.ends_with("0"));
        }
        Run(0.5f);
        KillAll();
        Run(0.1f);
    }
    CHECK(guaranteedHearts == 1);
}

TEST_CASE_FIXTURE(Waves, "Looping waves start over after the last one, and never end the stage") {
    ReadRecord(Control(), Json{{"_isLooping", true}});
    StepForward();
    for (size_t count : {4, 3, 3, 4, 3}) {
        REQUIRE(RunUntil([&] { return ListedEnemies() > 0; }) < 3);
        CHECK(ListedEnemies() == count);
        Run(0.5f);
        KillAll();
        Run(0.1f);
    }
    CHECK_FALSE(Stage().EndStageFlag);
}
