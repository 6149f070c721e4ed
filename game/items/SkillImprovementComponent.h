// What a character's items add to its skills. Most skills come later than the items, so each
// improvement is kept, and done again for whatever it waits for.
#pragma once

#include "game/combat/SpecialStatsComponent.h"
#include "game/items/ItemController.h"

class Skill;

class SkillImprovementComponent : public SpecialStatsComponent {
public:
    struct SkillImprovementStruct {
        ItemStatStruct itemStatStruct;
        RemoveStatDelegate removeStatAction;
    };
    std::map<Skills, std::vector<SkillImprovementStruct>> skillImprovements;

    void ImproveSkill(const Skill& skill) override;
    void ResetComponent();  // takes all of them back
};
