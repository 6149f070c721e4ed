// No scene of the game uses this: it triggers all effects of a boss's death in one call.
#include "game/bosses/core/BossEndEffects.h"

class BossEndEffects : public BossStageEndAnimationEffects {
public:
    static inline Ref<BossEndEffects> Instance;
    void CallBossEndEffect();

protected:
    void OnCreate() override;
};

DESCRIBE(BossEndEffects, BossStageEndAnimationEffects)

void BossEndEffects::OnCreate() {
    if (!Instance) Instance = this;
}

void BossEndEffects::CallBossEndEffect() {
    AnimationEvent_ActivateFlashText();
    AnimationEvent_StartCoinFountain();
    AnimationEvent_ActivateFireworks();
}
