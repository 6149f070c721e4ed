// Tells the maker what happens in the game. Here it goes to the log.
#pragma once

#include "engine/Log.h"

class AnalyticsManager {
public:
    static void SetUserId(const std::string& id) { LogInfo("Analytics: the player is ", id); }
    static void LogEvent(const std::string& eventName) { LogInfo("Analytics: ", eventName); }
    static void LogEvent(const std::string& eventName, const std::string& parameterName,
                         const std::string& parameterValue) {
        LogInfo("Analytics: ", eventName, ", ", parameterName, " = ", parameterValue);
    }
};
