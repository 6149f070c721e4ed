// Benchmarks print one figure per line: name = value unit.
//     BENCH(hooks_frame_ms, "ms") { ...; return milliseconds; }
#pragma once

#include <algorithm>
#include <ctime>
#include <string>
#include <vector>

struct Bench {
    Bench(const char* name, const char* unit, double (*run)());

    static inline std::vector<std::string> arguments;  // after the benchmark's name
};

#define BENCH(name, unit)                               \
    static double Run_##name();                         \
    static Bench bench_##name(#name, unit, Run_##name); \
    static double Run_##name()

// Returns the median of several runs, in milliseconds of CPU time, so other work on the machine
// doesn't count.
template <class Work>
double Milliseconds(int runs, Work&& work) {
    std::vector<double> times;
    for (int i = 0; i < runs; ++i) {
        std::clock_t start = std::clock();
        work();
        times.push_back(double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    }
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}
