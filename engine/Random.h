// The game's random numbers: the same seed gives the same run.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/Math.h"

class Random {
public:
    explicit Random(uint64_t seed) { Seed(seed); }
    void Seed(uint64_t seed);
    uint32_t Next();
    int Range(int from, int below);     // excludes `below`; an empty range gives `from`
    float Range(float from, float to);  // includes both ends
    bool Chance(float probability) { return Range(0.0f, 1.0f) < probability; }
    Vector3 OnUnitSphere();
    Vector3 InUnitSphere();
    template <class T>
    T& Pick(std::vector<T>& from) {  // the list must not be empty
        return from[size_t(Range(0, int(from.size())))];
    }
    template <class T>
    const T& Pick(const std::vector<T>& from) {
        return from[size_t(Range(0, int(from.size())))];
    }
    template <class T>
    void Shuffle(std::vector<T>& list) {
        for (size_t i = list.size(); i > 1; --i)
            std::swap(list[i - 1], list[size_t(Range(0, int(i)))]);
    }

private:
    uint64_t state = 0;
};

Random& Chance();  // the game's own generator
