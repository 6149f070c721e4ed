// Stands in for an ad network: each video is a DeviceVideo, and no one earns anything from it.
#pragma once

#include <set>

#include "engine/services/RewardedVideoService.h"

class LocalDevice;

class LocalVideos : public RewardedVideoService {
public:
    explicit LocalVideos(LocalDevice& device) : device(device) {}

    void SetConsent(bool, const std::string&) override {}
    void Start(const std::string& application, RewardedVideoListener* listener) override;
    void Request(const std::string& placement) override { ready.insert(placement); }
    bool IsAvailable(const std::string& placement) const override {
        return listener && ready.contains(placement);
    }
    void Show(const std::string& placement) override;

private:
    LocalDevice& device;
    RewardedVideoListener* listener = nullptr;
    std::set<std::string> ready;
};
