// Lets clips celebrate a boss's end. BossHealthBar has the words come by themselves.
#pragma once

#include "engine/Component.h"

class BossStageEndAnimationEffects : public Component {
public:
    void AnimationEvent_ActivateFlashText();
    void AnimationEvent_StartCoinFountain();  // where this object stands
    void AnimationEvent_ActivateFireworks();
};
