// Reports game events to analytics.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"

enum class DependencyStatus { Available, Missing, Outdated, Failed };

class AnalyticsService {
public:
    static inline AnalyticsService* Instance = nullptr;  // set at startup

    virtual ~AnalyticsService() = default;
    // Checks whether everything that this service and the remote configuration need is available.
    // The answer comes in a later frame.
    virtual void CheckDependencies(std::function<void(DependencyStatus)> answer) = 0;
    virtual void EnableCollection() = 0;
    virtual void SetUserId(const std::string& id) = 0;
    // `parameters` is a map of integers, floats and strings.
    virtual void Send(const std::string& event, const Json& parameters) = 0;
};

// Tracks which advertisement a player came from, and how far they got.
class AttributionService {
public:
    static inline AttributionService* Instance = nullptr;  // set at startup

    virtual ~AttributionService() = default;
    virtual void Send(const std::string& event, const Json& texts) = 0;  // a map of strings
};
