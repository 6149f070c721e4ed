// What the screens that offer skills have in common: cards whose reels spin and stop, and can be
// tapped once all of them stand still.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class SkillArea;

class NewLevelUpScreen : public Component {
public:
    bool CanClick = false;
    bool SkillSelectedByPlayer = false;
    bool IsScreenActive = false;

    // Draws new skills and spins the reels; also for another draw on the open screen, which can
    // then be tapped at once.
    virtual void InitializeScreen();
    virtual void SetCanClick();
    std::vector<std::string> GetActiveSkills() const;  // names of the enumeration, for analytics

protected:
    std::vector<Ref<SkillArea>> Areas;
};
