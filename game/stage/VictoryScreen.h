// The result of a won run. It shows newly unlocked skills before it can be closed.
#pragma once

#include "game/stage/EndScreen.h"

class VictoryScreen : public EndScreen {
public:
    static inline Ref<VictoryScreen> Instance;
    Ref<Label> MissionCompleteText;

    static void Open();
    static bool IsOpen();
    void InitializeScreen() override;
    void TapToClose() override;
    void CanClose() override;
    void OnDoubleChapterRewardButtonClick() { OfferDoubleReward(); }

    // ---- Animation events ----
    void AnimationEvent_PortalSound();
    void AnimationEvent_BoomSound();
    void AnimationEvent_VictorySound();

protected:
    void OnCreate() override;
    bool IsWon() const override { return true; }
    std::string GetJsonChapterProgress() const override;
    int GetEloRating() const override;
};
