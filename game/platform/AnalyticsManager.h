// Reports game events to analytics, along with what the player has at that moment.
#pragma once

#include <concepts>

#include "engine/Event.h"
#include "engine/Json.h"

// What was spent and what was gained, for ad and purchase events.
struct AnalyticsHelperClasses {
    struct SinkSource {
        std::string ResourceType, ProductID, Amount, Currency;
    };
};

class AnalyticsManager {
public:
    static void LogEvent(const std::string& eventName);
    // Adds one parameter: an integer, a float or a string.
    static void LogEvent(const std::string& eventName, const std::string& parameterName,
                         Json parameterValue);
    // The parameters are a map. They come before the user properties, and win if names clash.
    template <std::same_as<bool> B>  // a template, so that no string converts to bool
    static void LogEvent(const std::string& eventName, Json eventParameters, B addUserProperties) {
        Log(eventName, std::move(eventParameters), addUserProperties);
    }
    static Json GetUserProperties();
    static inline Event<Json&> OnUserProperties;  // the run and the menu add their properties here

    static void SetUserId(const std::string& id);
    // For ad attribution only: which ad has brought the player here. All values are strings.
    static void LogAttribution(const std::string& eventName, const Json& parameters);

private:
    static void Log(const std::string& eventName, Json eventParameters, bool addUserProperties);
};
