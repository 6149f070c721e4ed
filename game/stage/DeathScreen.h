// The screen after a lost run.
#pragma once

#include "game/stage/EndScreen.h"

class DeathScreen : public EndScreen {
public:
    static inline Ref<DeathScreen> Instance;

    static void Open();  // also leaves a shared run
    void InitializeScreen() override;
    void OnDoubleRewardButtonClick() { OfferDoubleReward(); }

protected:
    void OnCreate() override;
    int GetEloRating() const override;

private:
    Ref<SceneObject> chapterProgress;
};
