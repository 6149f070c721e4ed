// Tells the maker what happens in the game, and what the player has at that moment.
#pragma once

#include <concepts>

#include "engine/Event.h"
#include "engine/Json.h"

// What was paid and what was gained, in events of advertisements and purchases.
struct AnalyticsHelperClasses {
    struct SinkSource {
        std::string ResourceType, ProductID, Amount, Currency;
    };
};

class AnalyticsManager {
public:
    static void LogEvent(const std::string& eventName);
    // With one more parameter: a whole number, a fraction or a text.
    static void LogEvent(const std::string& eventName, const std::string& parameterName,
                         Json parameterValue);
    // The parameters are a map. Its own ones stand first and win over equal names.
    template <std::same_as<bool> B>  // a template, so that no text is taken for a truth
    static void LogEvent(const std::string& eventName, Json eventParameters, B addUserProperties) {
        Log(eventName, std::move(eventParameters), addUserProperties);
    }
    static Json GetUserProperties();
    static inline Event<Json&> OnUserProperties;  // the run and the menu know more

    static void SetUserId(const std::string& id);
    // Only for finding out which advertisement has brought the player that far. A map of texts.
    static void LogAttribution(const std::string& eventName, const Json& parameters);

private:
    static void Log(const std::string& eventName, Json eventParameters, bool addUserProperties);
};
