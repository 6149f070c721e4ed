// Short hints on the stage's screen.
#pragma once

#include "engine/Component.h"

class TutorialInfo : public Component {
public:
    static inline Ref<TutorialInfo> Instance;
    bool HeroTraitSkillUse = false;  // the player has found the secondary attack
    void ShowHeroTrait(bool) {}
};
