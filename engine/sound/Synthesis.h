// Turns what a sound is made of into samples.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct SoundItem;

inline constexpr int SampleRate = 44100;

using Samples = std::vector<int16_t>;  // one channel

// The same item and variant give the same samples. All items come out equally loud, as ears weigh
// it, but for their own volume; loops join their beginning without a seam.
std::shared_ptr<const Samples> Synthesise(const SoundItem& item, int variant = 0);

// Of its loudest tenth of a second, 1 being a full wave.
float Loudness(const std::vector<float>& samples);
