// Animation events that celebrate a boss's death. The victory text also appears without them,
// through BossHealthBar.
#pragma once

#include "engine/Component.h"

class BossStageEndAnimationEffects : public Component {
public:
    void AnimationEvent_ActivateFlashText();
    void AnimationEvent_StartCoinFountain();  // at this object's position
    void AnimationEvent_ActivateFireworks();
};
