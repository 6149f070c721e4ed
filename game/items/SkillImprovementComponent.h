// What a character's items add to its skills. Most skills are gained after the items are put on, so
// each improvement is kept, and applied again when its skill arrives.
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
    void ResetComponent();  // undoes all of them
};
