#include "engine/rendering/FrameTimer.h"
#include "game/onboarding/TutorialManager.h"
#include "game/settings/GraphicsSettings.h"
#include "tests/game/backend/TestSession.h"

namespace {
// Simulates rendering after each frame, which takes longer with finer shadows.
struct Machine {
    double seconds, secondsForShadows;

    int FramesToSplash() const {
        FrameTimer::hasScreen = true;
        Scenes::Load("SplashBenchmark");
        AdvanceFrame();
        int frames = 0;
        for (; frames < 1200 && Scenes::ActiveName() != "SplashScene"; ++frames) {
            AdvanceFrame();
            if (!FrameTimer::isOn) continue;
            FrameTimer::Add(
                {seconds + secondsForShadows * RenderSettings::quality.shadowSize / 2048, 0});
        }
        FrameTimer::hasScreen = false;
        return frames;
    }
};
}  // namespace

TEST_CASE("The first launch picks the best quality the machine can handle, within ten seconds") {
    struct {
        Machine machine;
        int quality, maxFrames;
    } cases[] = {
        {{0.004, 0}, 0, 180},   {{0.01, 0.01}, 1, 340}, {{0.01, 0.03}, 2, 510},
        {{0.02, 0.06}, 4, 680}, {{3, 0}, 4, 80},
    };
    for (auto& [machine, quality, maxFrames] : cases) {
        TestSession session;
        CAPTURE(quality);
        CHECK(machine.FramesToSplash() <= maxFrames);
        CHECK(Scenes::ActiveName() == "SplashScene");
        CHECK(Preferences::GetInt("Quality", -1) == quality);
        CHECK_FALSE(FrameTimer::isOn);
        if (quality > 2) CHECK(machine.FramesToSplash() > 60);  // low results are measured again
        CHECK(Preferences::GetInt("Quality", -1) == quality);
        CHECK(machine.FramesToSplash() < 5);  // from now on, nothing is measured
    }
}

TEST_CASE("A machine that was busy at the first launch gets better graphics at the second") {
    TestSession session;
    Machine{0.02, 0.06}.FramesToSplash();
    int expected = 0;
    SUBCASE("measured again") {}
    SUBCASE("unless the player has chosen a quality, even the same one") {
        GraphicsSettings::Choose(0);
        GraphicsSettings::Choose(expected = 4);
    }
    Machine{0.004, 0}.FramesToSplash();
    CHECK(Preferences::GetInt("Quality") == expected);
}

TEST_CASE("Restarting the tutorial shows both company logos for a second each") {
    TestSession session(true);
    Preferences::SetInt("Quality", 1);
    Scenes::Load("SplashBenchmark");
    std::string shown;
    for (int frame = 0; frame < 150; ++frame) {
        AdvanceFrame();
        if (Scenes::ActiveName() != "SplashBenchmark") continue;
        shown += Scenes::Find("Torvane") ? "T" : "";
        shown += Scenes::Find("Kelvix") ? "K" : "";
    }
    CHECK(shown.size() == doctest::Approx(120).epsilon(0.03));
    CHECK(shown.find("KT") == shown.npos);
    CHECK(std::ranges::count(shown, 'T') == doctest::Approx(60).epsilon(0.03));
    CHECK(TutorialManager::Instance);
}

TEST_CASE("Without a window nothing is measured or stored") {
    TestSession session;
    Scenes::Load("SplashBenchmark");
    AdvanceFrames(3);
    CHECK(Scenes::ActiveName() == "SplashScene");
    CHECK_FALSE(Preferences::Has("Quality"));
}
