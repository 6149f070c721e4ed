// Settings that the developer can change for all players at once. Answers come in a later frame.
#pragma once

#include <functional>
#include <string>

#include "engine/Json.h"

class RemoteConfigService {
public:
    enum class FetchStatus { Pending, Success, Failure };

    static inline RemoteConfigService* Instance = nullptr;  // set at startup

    virtual ~RemoteConfigService() = default;
    virtual void SetDefaults(Json values) = 0;  // a map
    // Fetches new values, unless the present ones are younger than `cacheSeconds`.
    virtual void Fetch(int cacheSeconds,
                       std::function<void(FetchStatus, const std::string& error)> done) = 0;
    virtual void Activate(std::function<void()> done) = 0;  // the fetched values apply from now on

    // Returns the active value, or else the default.
    virtual int64_t GetInt(const std::string& key) const = 0;
    virtual bool GetBool(const std::string& key) const = 0;
};
