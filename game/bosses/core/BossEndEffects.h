// Lets clips celebrate a boss's death. BossHealthBar shows the victory text on its own.
#pragma once

#include "engine/Component.h"

class BossStageEndAnimationEffects : public Component {
public:
    void AnimationEvent_ActivateFlashText();
    void AnimationEvent_StartCoinFountain();  // at this object's position
    void AnimationEvent_ActivateFireworks();
};
