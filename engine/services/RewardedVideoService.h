// Videos that the player may watch for a reward. The service knows each place of the game that
// offers one by an ID.
#pragma once

#include <string>

struct ImpressionData {  // what a shown video brings its maker
    std::string PlacementType, NetPayout, Currency;
};

// Everything is told in a later frame, never inside the call that asked for it.
class RewardedVideoListener {
public:
    virtual ~RewardedVideoListener() = default;
    virtual void OnShow(const std::string& placement, const ImpressionData& impression) = 0;
    // Each video that was asked for ends with one of these two.
    virtual void OnCompletion(const std::string& placement, bool userRewarded) = 0;
    virtual void OnShowFailure(const std::string& placement) = 0;
};

class RewardedVideoService {
public:
    static inline RewardedVideoService* Instance = nullptr;  // the program's start sets it

    virtual ~RewardedVideoService() = default;
    virtual void SetConsent(bool hasGdprConsent, const std::string& usPrivacy) = 0;
    virtual void Start(const std::string& application, RewardedVideoListener* listener) = 0;
    virtual void Request(const std::string& placement) = 0;  // keeps a video ready from now on
    virtual bool IsAvailable(const std::string& placement) const = 0;
    virtual void Show(const std::string& placement) = 0;  // one at a time
};
