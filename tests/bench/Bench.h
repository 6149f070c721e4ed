// Benchmarks print one figure a line: name = value unit.
//     BENCH(hooks_frame_ms, "ms") { ...; return milliseconds; }
#pragma once

#include <algorithm>
#include <chrono>
#include <string>
#include <vector>

struct Bench {
    Bench(const char* name, const char* unit, double (*run)());

    static inline std::vector<std::string> words;  // that stand behind the figure's name
};

#define BENCH(name, unit)                               \
    static double Run_##name();                         \
    static Bench bench_##name(#name, unit, Run_##name); \
    static double Run_##name()

// The median of some runs, in milliseconds: other work on the machine disturbs single ones.
template <class Work>
double Milliseconds(int runs, Work&& work) {
    std::vector<double> times;
    for (int i = 0; i < runs; ++i) {
        auto start = std::chrono::steady_clock::now();
        work();
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start)
                .count());
    }
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}
