// What tests see of the game's log.
#pragma once

#include <string>
#include <vector>

#include "engine/Log.h"

// All of it would bury what a test has found.
inline void ShowOnlyErrors() {
    SetLogLevel(LogLevel::Error);
}

// Keeps its lines while it lives, and keeps them off the terminal.
class TestLog {
public:
    TestLog() {
        SetLogLevel(LogLevel::Silent);
        number =
            AddLogListener([this](LogLevel, const std::string& line) { lines.push_back(line); });
    }
    ~TestLog() {
        RemoveLogListener(number);
        ShowOnlyErrors();
    }
    TestLog(const TestLog&) = delete;

    bool Has(std::string_view part) const {
        for (const std::string& line : lines)
            if (line.find(part) != line.npos) return true;
        return false;
    }
    std::vector<std::string> lines;

private:
    int number;
};
