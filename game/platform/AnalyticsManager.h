// Tells the maker's analytics what happens. Nobody listens yet.
#pragma once

#include <string>

class AnalyticsManager {
public:
    static void SetUserId(const std::string&) {}
    static void LogEvent(const std::string&) {}
    static void LogEvent(const std::string&, const std::string&, const std::string&) {}
};
