// Handles everything around a video: mutes the game while it plays, then grants the reward.
#pragma once

#include <optional>

#include "engine/services/RewardedVideoService.h"

class FyberRewardListener : public RewardedVideoListener {
public:
    static FyberRewardListener Instance;

    void OnShow(const std::string& placement, const ImpressionData& impression) override;
    void OnCompletion(const std::string& placement, bool userRewarded) override;
    void OnShowFailure(const std::string& placement) override;

private:
    struct Volumes {
        float music, sound;
    };

    void OfferAgain(const std::string& placement);  // if the video failed or was cut short
    void LogAdWatchedToAnalytics(const std::string& placement, bool isCompleted) const;
    void MuteGame();
    void RestoreVolumes();

    std::optional<Volumes> savedVolumes;  // volumes to restore after this video
    std::optional<ImpressionData> _impressionData;
};
