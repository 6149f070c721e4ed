// Settings that the maker changes for everybody at once. All answers come in a later frame.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"

class RemoteConfigService {
public:
    enum class FetchStatus { Pending, Success, Failure };

    static inline RemoteConfigService* Instance = nullptr;  // the program's start sets it

    virtual ~RemoteConfigService() = default;
    virtual void SetDefaults(Json values) = 0;  // a map
    // Asks for fresh values, unless those at hand are younger than that many seconds.
    virtual void Fetch(int cacheSeconds,
                       std::function<void(FetchStatus, const std::string& error)> done) = 0;
    virtual void Activate(std::function<void()> done) = 0;  // the fetched values count from now on

    // The active value, else the default.
    virtual int64_t GetInt(const std::string& key) const = 0;
    virtual bool GetBool(const std::string& key) const = 0;
};
