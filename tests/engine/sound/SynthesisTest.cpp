#include <doctest/doctest.h>

#include <cmath>

#include "engine/sound/SoundItem.h"
#include "engine/sound/Synthesis.h"

static int Step(const Samples& samples, size_t from, size_t to) {
    return std::abs(samples[to] - samples[from]);
}

TEST_CASE("Every sound can be heard, never clips and never clicks") {
    for (const std::string& name : SoundItems::Names()) {
        CAPTURE(name);
        auto item = SoundItems::Find(name);
        Samples samples = *Synthesise(*item, item->variants - 1);
        int peak = 0, largestStep = 0;
        double sum = 0;
        for (size_t i = 0; i < samples.size(); ++i) {
            peak = std::max(peak, std::abs(int(samples[i])));
            if (i > 0) largestStep = std::max(largestStep, Step(samples, i - 1, i));
            sum += samples[i];
        }
        CHECK(peak > 300);
        CHECK(peak < 31500);
        CHECK(std::fabs(sum / double(samples.size())) < 60);
        if (item->loop > 0) {
            CHECK(Step(samples, samples.size() - 1, 0) <= largestStep);
        } else {
            CHECK(std::abs(samples.front()) < 20);
            CHECK(std::abs(samples.back()) < 20);
        }
    }
}
