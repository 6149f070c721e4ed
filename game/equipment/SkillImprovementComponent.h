// What a character's items add to skills that it gains later.
#pragma once

#include "engine/Component.h"

class Skill;

class SkillImprovementComponent : public Component {
public:
    void ImproveSkill(Skill&) {}  // once the skill is filed
};
