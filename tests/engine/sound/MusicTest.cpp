#include <doctest/doctest.h>

#include <cmath>

#include "engine/Content.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MusicTheme.h"

// A theme of one held tone in each bar of 0.1 s.
static MusicCommand Tone(float strength) {
    auto samples = std::make_shared<Samples>(SampleRate, int16_t(strength * 32767));
    auto score = std::make_shared<MusicScore>();
    score->bar = score->length = SampleRate / 10;
    score->tracks.push_back({.room = 0, .release = 0.01f});
    score->notes.push_back({.length = score->bar});
    score->sounds.push_back(samples);
    MusicCommand command;
    command.score = score;
    return command;
}

static std::vector<float> Render(Mixer& mixer, float seconds) {
    std::vector<float> stereo(size_t(seconds * SampleRate) * 2);
    mixer.Render(stereo.data(), int(stereo.size() / 2));
    return stereo;
}

TEST_CASE("A theme changes softly to the next one at the end of a bar") {
    Mixer mixer;
    mixer.Send(Tone(0.05f));
    Render(mixer, 1.05f);  // faded in, and in the middle of a bar
    float before = Render(mixer, 0.01f).back();
    mixer.Send(Tone(0.2f));
    CHECK(Render(mixer, 0.03f).back() == doctest::Approx(before).epsilon(0.05));
    std::vector<float> change = Render(mixer, 3);
    CHECK(change.back() > 3 * before);
    CHECK(std::ranges::max(change) < 10 * before);

    MusicCommand pause;
    pause.kind = MusicCommand::Pause;
    mixer.Send(pause);
    Render(mixer, 1);
    CHECK(std::fabs(Render(mixer, 0.1f).back()) < 1e-6f);
    MusicCommand resume;
    resume.kind = MusicCommand::Continue;
    mixer.Send(resume);
    CHECK(Render(mixer, 1).back() > 3 * before);
}

TEST_CASE("A new level changes which tracks play, while the theme goes on") {
    MusicCommand command = Tone(0.05f);
    auto score = std::make_shared<MusicScore>(*command.score);
    uint32_t bar = score->bar;
    score->length = 40 * bar;
    score->tracks = {{.lastLevel = 1, .room = 0}, {.level = 2, .room = 0}};
    score->notes = {{.start = 30 * bar, .length = 10 * bar},
                    {.start = 30 * bar, .length = 10 * bar, .track = 1, .strength = 0.5f}};
    command.score = score;
    float output[3];
    for (int level : {1, 2}) {
        Mixer mixer;
        command.level = 1;
        mixer.Send(command);
        Render(mixer, 1);
        command.level = level;
        mixer.Send(command);
        output[level] = Render(mixer, 2.5f).back();
    }
    CHECK(output[1] > 0.01f);
    CHECK(output[2] == doctest::Approx(output[1] / 2).epsilon(0.05));
}

TEST_CASE("Music whose file has errors is silent") {
    ScoreWriter writer("NoSuchTheme");
    while (!writer.Continue()) {
    }
    Mixer mixer;
    MusicCommand command;
    command.score = writer.Score();
    mixer.Send(command);
    CHECK(std::ranges::max(Render(mixer, 0.1f)) < 1e-6f);
    CHECK_FALSE(writer.Errors().empty());
}

TEST_CASE("All music is audible from its first second on, without clipping") {
    for (const std::string& name : Content::Names("music")) {
        CAPTURE(name);
        ScoreWriter writer(name);
        while (!writer.Continue()) {
        }
        Mixer mixer;
        MusicCommand command;
        command.score = writer.Score();
        command.level = 3;
        mixer.Send(command);
        int quietSeconds = 0;
        for (int second = 0; second < 60; ++second) {
            std::vector<float> output = Render(mixer, 1);
            float loudest = std::ranges::max(output);
            CHECK(loudest < 0.9f);  // leaves headroom for the fight
            quietSeconds += loudest < 0.02f;
        }
        CHECK(quietSeconds == 0);
    }
}
