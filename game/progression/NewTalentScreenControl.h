// The page on which talents are bought.
#pragma once

#include "engine/Component.h"

class NewTalentScreenControl : public Component {
public:
    static inline Ref<NewTalentScreenControl> Instance;
    void UpdateLevelText() {}
    void AcquireTalent() {}  // buys one by chance
};

// Jumps over the talents until it rests on the new one.
class TalentHightlighter : public Component {
public:
    static inline Ref<TalentHightlighter> Instance;
    bool IsAnimationStarted = false;
};
