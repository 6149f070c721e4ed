// Tells the maker's analytics what happens. Nobody listens yet.
#pragma once

#include <map>
#include <string>

class AnalyticsManager {
public:
    static void SetUserId(const std::string&) {}
    static void LogEvent(const std::string&) {}
    static void LogEvent(const std::string&, const std::string&, const std::string&) {}
    // Which advertisement has brought the player that far.
    static void LogAttribution(const std::string&, const std::map<std::string, std::string>&) {}
};
