// Base of the components that item stats give a character, alongside its stat block.
#pragma once

#include "engine/Component.h"

class Skill;

class SpecialStatsComponent : public Component {
public:
    virtual void ImproveSkill(const Skill&) {}  // called after the skill has been added
};
