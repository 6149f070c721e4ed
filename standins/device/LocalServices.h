// Local stand-ins for online services: analytics go to the log, and remote settings keep their
// defaults.
#pragma once

#include "engine/Log.h"
#include "engine/Mailbox.h"
#include "engine/services/AnalyticsService.h"
#include "engine/services/PushService.h"
#include "engine/services/RemoteConfigService.h"
#include "standins/device/LocalDevice.h"
#include "standins/device/LocalStore.h"
#include "standins/device/LocalVideos.h"

class LocalAnalytics : public AnalyticsService {
public:
    void CheckDependencies(std::function<void(DependencyStatus)> answer) override {
        Mailbox::Post([answer = std::move(answer)] { answer(DependencyStatus::Available); });
    }
    void EnableCollection() override {}
    void SetUserId(const std::string& id) override {
        LogInfo("Analytics: the player's ID is ", id);
    }
    void Send(const std::string& event, const Json& parameters) override {
        LogInfo("Analytics: ", event, " ", parameters.Write());
    }
};

class LocalAttribution : public AttributionService {
public:
    void Send(const std::string& event, const Json&) override { LogInfo("Attribution: ", event); }
};

class LocalRemoteConfig : public RemoteConfigService {
public:
    void SetDefaults(Json values) override { defaults = std::move(values); }
    void Fetch(int, std::function<void(FetchStatus, const std::string&)> done) override {
        Mailbox::Post([done = std::move(done)] { done(FetchStatus::Success, ""); });
    }
    void Activate(std::function<void()> done) override { Mailbox::Post(std::move(done)); }
    int64_t GetInt(const std::string& key) const override { return defaults[key].Int64(); }
    bool GetBool(const std::string& key) const override { return defaults[key].Bool(); }

private:
    Json defaults;
};

// Installs the device and all services for as long as this object exists.
struct LocalServices {
    explicit LocalServices(LocalDevice::Options options = {}) : device(std::move(options)) {
        Install(&device, &analytics, &attribution, &remoteConfig, &push, &videos, &store);
    }
    ~LocalServices() { Install(nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr); }
    LocalServices(const LocalServices&) = delete;

    LocalDevice device;
    LocalAnalytics analytics;
    LocalAttribution attribution;
    LocalRemoteConfig remoteConfig;
    PushService push;
    LocalVideos videos{device};
    LocalStore store{device};

private:
    static void Install(DeviceService* device, AnalyticsService* analytics,
                        AttributionService* attribution, RemoteConfigService* remoteConfig,
                        PushService* push, RewardedVideoService* videos, StoreService* store) {
        DeviceService::Instance = device;
        AnalyticsService::Instance = analytics;
        AttributionService::Instance = attribution;
        RemoteConfigService::Instance = remoteConfig;
        PushService::Instance = push;
        RewardedVideoService::Instance = videos;
        StoreService::Instance = store;
    }
};
