// The game's log, written to the terminal and passed to listeners (the debug console, tests).
#pragma once

#include <functional>

#include "engine/Text.h"

enum class LogLevel { Info, Warning, Error, Silent };

void WriteLog(LogLevel level, const std::string& line);
void SetLogLevel(LogLevel lowest);  // lower levels are not printed to the terminal

// Listeners get every line, whatever its level. AddLogListener returns the number that removes the
// listener.
using LogListener = std::function<void(LogLevel, const std::string&)>;
int AddLogListener(LogListener listener);
void RemoveLogListener(int number);

template <class... Parts>
void LogInfo(const Parts&... parts) {
    WriteLog(LogLevel::Info, Text(parts...));
}
template <class... Parts>
void LogWarning(const Parts&... parts) {
    WriteLog(LogLevel::Warning, Text(parts...));
}
template <class... Parts>
void LogError(const Parts&... parts) {
    WriteLog(LogLevel::Error, Text(parts...));
}
