// The end of a lost run.
#pragma once

#include "game/stage/EndScreen.h"

class DeathScreen : public EndScreen {
public:
    static inline Ref<DeathScreen> Instance;

    static void Open();  // whoever shared the run leaves it
    void InitializeScreen() override;
    void OnDoubleRewardButtonClick() { OfferDoubleReward(); }

protected:
    void OnCreate() override;
    int GetEloRating() const override;

private:
    Ref<SceneObject> chapterProgress;
};
