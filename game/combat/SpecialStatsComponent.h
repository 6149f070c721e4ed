// What the stats of items put on a character, beside its stat block.
#pragma once

#include "engine/Component.h"

class Skill;

class SpecialStatsComponent : public Component {
public:
    virtual void ImproveSkill(const Skill&) {}  // once the skill is filed
};
