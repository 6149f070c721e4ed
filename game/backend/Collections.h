// The backend's tables in the order in which they are loaded, and where each goes.
#pragma once

#include <functional>
#include <vector>

#include "engine/Json.h"
#include "engine/Log.h"

struct CollectionRules {
    bool isDatatype = false;  // the backend keeps these apart
    int dataset = 0;          // which variant is asked for; 0: the player's
    int datasetOfRetries = 0;
    LogLevel loadErrorLevel = LogLevel::Error, checksumErrorLevel = LogLevel::Error;
};

struct Collection {
    const char* name;  // for the backend and in the store on this device
    std::function<void(const Json& document)> convert;
    const char* saved;          // for the log, like the two below
    const char* loadError;      // starts the line that tells an error
    const char* checksumError;  // "" for none
    CollectionRules rules = {};
};

extern const std::vector<Collection> Collections;

// Reads the form in which the tables hold objects of several classes.
Json WithKinds(const Json& json);
