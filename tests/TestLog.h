// The game's log in tests.
#pragma once

#include <string>
#include <vector>

#include "engine/Log.h"

// The full log would bury the results of the tests.
inline void ShowOnlyErrors() {
    SetLogLevel(LogLevel::Error);
}

// While it exists, collects the log's lines and keeps them off the terminal.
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
