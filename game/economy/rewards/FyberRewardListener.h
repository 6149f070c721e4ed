// What goes along with a video: the game is silent while it plays, and then the reward comes.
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

    void OfferAgain(const std::string& placement);  // nothing was watched, or too little
    void LogAdWatchedToAnalytics(const std::string& placement, bool isCompleted) const;
    void SilenceGame();
    void RestoreVolumes();

    std::optional<Volumes> silenced;  // to be restored after this video
    std::optional<ImpressionData> _impressionData;
};
