// Synthesises samples from the definition of a sound.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct SoundItem;

inline constexpr int SampleRate = 44100;

using Samples = std::vector<int16_t>;  // one channel

// The same item and variant always give the same samples. All items come out at the same perceived
// loudness, apart from their own volume; loops repeat without a seam.
std::shared_ptr<const Samples> Synthesise(const SoundItem& item, int variant = 0);

// The perceived loudness of the loudest tenth of a second; 1 is a full-scale wave.
float Loudness(const std::vector<float>& samples);
