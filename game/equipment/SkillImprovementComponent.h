// What a character's items add to skills that it gains later.
#pragma once

#include "game/equipment/ItemController.h"

class Skill;

class SkillImprovementComponent : public SpecialStatsComponent {
public:
    void ImproveSkill(Skill&) {}  // once the skill is filed
};
