// Tells the maker what happens in the game. Here it goes to the log.
#pragma once

#include <map>

#include "engine/Log.h"

class AnalyticsManager {
public:
    static void SetUserId(const std::string& id) { LogInfo("Analytics: the player is ", id); }
    static void LogEvent(const std::string& eventName) { LogInfo("Analytics: ", eventName); }
    static void LogEvent(const std::string& eventName, const std::string& parameterName,
                         const std::string& parameterValue) {
        LogInfo("Analytics: ", eventName, ", ", parameterName, " = ", parameterValue);
    }
    // For finding out which advertisement has brought the player that far.
    static void LogAttribution(const std::string& eventName,
                               const std::map<std::string, std::string>& parameters) {
        std::string text;
        for (auto& [name, value] : parameters) text += ", " + name + " = " + value;
        LogInfo("Attribution: ", eventName, text);
    }
};
