#include "engine/Log.h"

#include <cstdio>
#include <utility>
#include <vector>

static LogLevel lowestShown = LogLevel::Info;
static std::vector<std::pair<int, LogListener>> listeners;
static int nextNumber = 1;

void SetLogLevel(LogLevel lowest) {
    lowestShown = lowest;
}

int AddLogListener(LogListener listener) {
    listeners.emplace_back(nextNumber, std::move(listener));
    return nextNumber++;
}

void RemoveLogListener(int number) {
    std::erase_if(listeners, [&](auto& entry) { return entry.first == number; });
}

void WriteLog(LogLevel level, const std::string& line) {
    if (level >= lowestShown) {
        static const char* const prefixes[] = {"", "warning: ", "error: "};
        std::fprintf(level == LogLevel::Info ? stdout : stderr, "%s%s\n", prefixes[int(level)],
                     line.c_str());
    }
    auto snapshot = listeners;  // a listener may add or remove listeners
    for (auto& [number, listener] : snapshot) listener(level, line);
}
