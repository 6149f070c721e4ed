// The backend's tables in loading order, and how each one is read.
#pragma once

#include <functional>
#include <vector>

#include "engine/Json.h"
#include "engine/Log.h"

struct CollectionRules {
    bool isDatatype = false;  // the backend stores these separately
    int dataset = 0;          // the variant to request; 0: the player's test variant
    int retryDataset = 0;
    LogLevel loadErrorLevel = LogLevel::Error, checksumErrorLevel = LogLevel::Error;
};

struct Collection {
    const char* name;  // for the backend and for local storage
    std::function<void(const Json& document)> convert;
    const char* saved;          // log text, like the two below
    const char* loadError;      // prefix of the log line for an error
    const char* checksumError;  // empty to log nothing
    CollectionRules rules = {};
};

extern const std::vector<Collection> Collections;

// Normalizes the format in which tables store objects of several classes.
Json NormalizeTypes(const Json& json);
