// Hears what happens in the game, for its maker.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"

enum class DependencyStatus { Available, Missing, Outdated, Failed };

class AnalyticsService {
public:
    static inline AnalyticsService* Instance = nullptr;  // the program's start sets it

    virtual ~AnalyticsService() = default;
    // Whether everything is there that this service and the remote configuration need. The answer
    // comes in a later frame.
    virtual void CheckDependencies(std::function<void(DependencyStatus)> answer) = 0;
    virtual void EnableCollection() = 0;
    virtual void SetUserId(const std::string& id) = 0;
    // The parameters are a map of whole numbers, fractions and texts.
    virtual void Send(const std::string& event, const Json& parameters) = 0;
};

// Finds out which advertisement has brought a player how far.
class AttributionService {
public:
    static inline AttributionService* Instance = nullptr;  // the program's start sets it

    virtual ~AttributionService() = default;
    virtual void Send(const std::string& event, const Json& texts) = 0;  // a map of texts
};
