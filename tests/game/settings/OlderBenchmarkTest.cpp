#include "engine/Files.h"
#include "engine/rendering/FrameTimer.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/settings/BenchmarkSC.h"
#include "game/settings/GraphicsSettings.h"
#include "game/stage/GameControl.h"
#include "tests/game/backend/TestSession.h"

// Runs the benchmark on a machine that reaches these frame rates, with the finest shadows and with
// others. Returns whether it measured anything.
static bool RunOlderBenchmark(double finest, double others) {
    Scenes::Load("GalleryBenchmark");
    bool isFighting = false, isHarmless = true;
    for (int i = 0; i < 2000 && (i < 3 || BenchmarkSC::Instance); ++i) {
        AdvanceFrame();
        if (Scenes::ActiveName() == "Level_33Chapter01") {
            isFighting = true;
            PlayerParameters& hero = *Player::Instance->Stats();
            bool isWon =
                FrameTimer::seconds > 8 && GameControl::Instance->EnemyDictionary.IsEmpty();
            isHarmless &= hero.CurrentHP == hero.MaxHealth && !isWon;
        }
        if (!FrameTimer::isOn) continue;
        FrameTimer::Add({1 / (RenderSettings::quality.shadowSize > 1024 ? finest : others), 0});
    }
    CHECK(isHarmless);
    CHECK_FALSE(BenchmarkSC::Instance);
    CHECK_FALSE(FrameTimer::isOn);
    CHECK(Sound::Volume() == 1);
    return isFighting;
}

TEST_CASE("The older benchmark tries two quality levels in a fight, and remembers the result") {
    struct {
        double finest, others;
        int quality;
    } machines[] = {{50, 50, 0}, {49, 50, 1}, {20, 49, 2}};
    for (auto& [finest, others, quality] : machines) {
        TestSession session;
        CAPTURE(quality);
        CHECK(RunOlderBenchmark(finest, others));
        CHECK(Scenes::ActiveName() == "MenuScene");
        CHECK(GraphicsSettings::Quality() == quality);

        GraphicsSettings::ChooseEffects(quality != 0);
        CHECK_FALSE(RunOlderBenchmark(finest, others));
        CHECK(GraphicsSettings::HasEffects() == (quality == 0));

        WriteFile(DataFolder() + "/Settings.json", "{");
        CHECK(RunOlderBenchmark(finest, others));
    }
}
