#include <doctest/doctest.h>

#include <cmath>

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundLog.h"
#include "tests/TestLog.h"

namespace {
struct Ears {  // measures what the game plays
    Ears() {
        StartOver();
        SoundDevice::OpenOffline();
    }
    ~Ears() {
        StartOver();
        SoundDevice::Close();
    }

    // Returns the strength of the next frames on the left and on the right.
    std::pair<float, float> Hear(int frames = 30) {
        double left = 0, right = 0;
        std::vector<float> stereo(SampleRate / 60 * 2);
        for (int frame = 0; frame < frames; ++frame) {
            AdvanceFrame();
            SoundDevice::Output()->Render(stereo.data(), SampleRate / 60);
            for (size_t i = 0; i < stereo.size(); i += 2) {
                left += stereo[i] * stereo[i];
                right += stereo[i + 1] * stereo[i + 1];
            }
        }
        return {std::sqrt(float(left)), std::sqrt(float(right))};
    }
};
}  // namespace

TEST_CASE("A sound ends after its length, even without a device") {
    StartOver();
    SoundHandle hit = Sound::Play("Enemies_recieveDamage", 0.5f, 0.1f);
    CHECK(SoundLog::Count("Enemies_recieveDamage") == 1);
    AdvanceFrames(15);  // 0.1 s of delay and 0.16 s of sound are nearly 16 frames
    CHECK(hit);
    AdvanceFrames(2);
    CHECK_FALSE(hit);
    CHECK_FALSE(Sound::IsPlaying("Enemies_recieveDamage"));
}

TEST_CASE("Every volume also affects sounds that are already playing") {
    Ears ears;
    SoundHandle engine = Sound::Play("ChargerBoss_Move");
    ears.Hear(60);
    float full = ears.Hear(60).first;  // one pass of the loop
    CHECK(full > 0);
    auto relativeVolume = [&] {
        ears.Hear(60);
        return doctest::Approx(ears.Hear(60).first / full).epsilon(0.02);
    };
    Sound::SetCategoryVolume("Enemy Boss Sound", 0.5f);
    CHECK(0.5f == relativeVolume());
    Sound::SetBaseVolume("ChargerBoss_Move", 0.5f);
    CHECK(0.25f == relativeVolume());
    engine.SetVolume(2);
    CHECK(0.5f == relativeVolume());
    Sound::SetVolume(0.5f);
    CHECK(0.25f == relativeVolume());
    Sound::Stop("ChargerBoss_Move", 0.1f);
    CHECK_FALSE(engine);
    ears.Hear(180);  // until the echo has faded
    CHECK(ears.Hear().first < full / 1000);
}

TEST_CASE("Many blasts at once don't silence the next one") {
    Ears ears;
    auto loudnessAfter = [&](int before) {
        for (int i = 0; i < before; ++i) Sound::Play("Zudir_explosion");
        ears.Hear(12);
        Sound::Play("Zudir_explosion");
        float loudness = ears.Hear(6).first;
        ears.Hear(180);
        return loudness;
    };
    CHECK(loudnessAfter(10) > 0.7f * loudnessAfter(1));
}

TEST_CASE("A quiet sound doesn't suppress a loud copy that starts with it") {
    Ears ears;
    auto loudnessOfBoth = [&](float first) {
        Sound::Play("Player_recieveDamage", first);
        Sound::Play("Player_recieveDamage");
        float loudness = ears.Hear(10).first;
        ears.Hear(180);
        return loudness;
    };
    CHECK(loudnessOfBoth(0.1f) > 0.8f * loudnessOfBoth(1));
}

TEST_CASE("A loop on an object is heard from its direction, and ends with the object") {
    Ears ears;
    SceneObject* hero = Scenes::NewObject("Hero");
    SceneObject* bat = Scenes::NewObject("Bat");
    Sound::SetListener(hero);
    bat->SetPosition({8, 0, 0});
    SoundHandle wings = Sound::PlayOn("Bat_Move", bat);
    auto [left, right] = ears.Hear();
    CHECK(right > 1.2f * left);
    bat->SetPosition({-40, 0, 0});
    ears.Hear(60);
    auto [nearSide, farSide] = ears.Hear();
    CHECK(nearSide > 1.2f * farSide);
    CHECK(nearSide < 0.5f * right);
    bat->Destroy();
    ears.Hear(2);
    CHECK_FALSE(wings);
}

TEST_CASE("An unknown sound is silent and logged only once") {
    StartOver();
    TestLog log;
    CHECK_FALSE(Sound::Play("Nobody"));
    CHECK_FALSE(Sound::Play("Nobody"));
    CHECK(log.lines.size() == 1);
}

TEST_CASE("The music player plays the theme that was queued last, while it is enabled") {
    Ears ears;
    auto* player = Scenes::NewObject("Music")->Add<MusicPlayer>();
    player->Queue({.theme = "Menu"});
    player->Queue({.theme = "Jungle"});
    CHECK(ears.Hear(120).first > 1);
    player->SetEnabled(false);
    ears.Hear(180);
    CHECK(ears.Hear().first < 0.01f);
    player->SetEnabled(true);
    CHECK(ears.Hear(60).first > 1);
}

TEST_CASE("A second music player that comes and goes leaves the music alone") {
    Ears ears;
    auto* player = Scenes::NewObject("Music")->Add<MusicPlayer>();
    player->Queue({.theme = "Jungle"});
    ears.Hear(120);
    SceneObject* other = Scenes::NewObject("Another");
    other->Add<MusicPlayer>();
    ears.Hear(10);
    other->Destroy();
    ears.Hear(180);
    CHECK(ears.Hear().first > 1);
}
