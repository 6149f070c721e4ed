#include <doctest/doctest.h>

#include <cmath>

#include "engine/sound/Mixer.h"

static std::vector<float> Render(Mixer& mixer, int frames) {
    std::vector<float> stereo(size_t(frames) * 2);
    mixer.Render(stereo.data(), frames);
    return stereo;
}

static VoiceCommand Tone(int voice, float volume, bool isLoop = true) {
    auto samples = std::make_shared<Samples>(441);
    for (size_t i = 0; i < samples->size(); ++i)
        (*samples)[i] = int16_t(20000 * std::sin(6.2831853 * double(i) / 441 + (isLoop ? 1 : 0)));
    VoiceCommand command;
    command.voice = voice;
    command.left = command.right = volume;
    command.samples = samples;
    command.isLoop = isLoop;
    return command;
}

static float LargestStep(const std::vector<float>& stereo) {
    float largest = 0;
    for (size_t i = 2; i < stereo.size(); i += 2)
        largest = std::max(largest, std::fabs(stereo[i] - stereo[i - 2]));
    return largest;
}

TEST_CASE("A delayed sound starts at its exact sample") {
    Mixer mixer;
    VoiceCommand command = Tone(1, 1, false);
    command.delay = 0.01f;
    mixer.Send(command);
    std::vector<float> output = Render(mixer, 2000);
    CHECK(output[2 * 441] == 0);
    CHECK(output[2 * 442] > 0);
    CHECK(output[2 * 890] == 0);
}

TEST_CASE("Starting, changing and stopping a loop does not click") {
    Mixer mixer;
    mixer.Send(Tone(1, 1));
    CHECK(std::fabs(Render(mixer, 1)[0]) < 0.01f);
    float natural = LargestStep(Render(mixer, 4000));
    VoiceCommand change = Tone(1, 0.1f);
    change.kind = VoiceCommand::Change;
    mixer.Send(change);
    CHECK(LargestStep(Render(mixer, 4000)) < natural * 1.3f);
    VoiceCommand stop;
    stop.kind = VoiceCommand::Stop;
    stop.voice = 1;
    stop.fade = 0.02f;
    mixer.Send(stop);
    CHECK(LargestStep(Render(mixer, 4000)) < natural);
    std::vector<float> silence = Render(mixer, 4000);
    CHECK(std::ranges::all_of(silence, [](float sample) { return std::fabs(sample) < 1e-6f; }));
}

TEST_CASE("A hundred loud sounds at once stay below the limit") {
    Mixer mixer;
    for (int i = 0; i < 100; ++i) mixer.Send(Tone(i, 1));
    std::vector<float> output = Render(mixer, 20000);
    CHECK(std::ranges::max(output) <= 0.9501f);
    CHECK(std::ranges::max(output) > 0.5f);
}
