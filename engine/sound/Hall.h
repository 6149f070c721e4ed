// The echo of a small hall, which puts all sounds into one place.
#pragma once

#include <array>
#include <vector>

class Hall {
public:
    Hall();
    void Add(const float* input, float* stereo, int frames);  // one channel in, two out

private:
    // Four echoes that feed each other; no two lengths have a common beat.
    std::array<std::vector<float>, 4> echoes;
    std::array<size_t, 4> at{};
    std::array<float, 4> dull{};
};
