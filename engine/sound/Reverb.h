// The reverb of a small hall, which makes all sounds seem to come from the same space.
#pragma once

#include <array>
#include <cstddef>
#include <vector>

class Reverb {
public:
    Reverb();
    void Add(const float* input, float* stereo, int frames);  // one channel in, two out

private:
    // Four delay lines that feed each other; their lengths have no common factor.
    std::array<std::vector<float>, 4> delayLines;
    std::array<size_t, 4> positions{};
    std::array<float, 4> filtered{};
};
