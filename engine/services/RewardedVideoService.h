// Videos that the player may watch for a reward. Each place in the game that offers one has its own
// placement ID.
#pragma once

#include <string>

struct ImpressionData {  // what a shown video earns the developer
    std::string PlacementType, NetPayout, Currency;
};

// All callbacks come in a later frame, never from within the call that caused them.
class RewardedVideoListener {
public:
    virtual ~RewardedVideoListener() = default;
    virtual void OnShow(const std::string& placement, const ImpressionData& impression) = 0;
    // Each call of Show ends with one of these two.
    virtual void OnCompletion(const std::string& placement, bool userRewarded) = 0;
    virtual void OnShowFailure(const std::string& placement) = 0;
};

class RewardedVideoService {
public:
    static inline RewardedVideoService* Instance = nullptr;  // set at startup

    virtual ~RewardedVideoService() = default;
    virtual void SetConsent(bool hasGdprConsent, const std::string& usPrivacy) = 0;
    virtual void Start(const std::string& application, RewardedVideoListener* listener) = 0;
    virtual void Request(const std::string& placement) = 0;  // keeps a video loaded from now on
    virtual bool IsAvailable(const std::string& placement) const = 0;
    virtual void Show(const std::string& placement) = 0;  // one at a time
};
