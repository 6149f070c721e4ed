#include "game/items/SkillImprovementComponent.h"

#include "engine/SceneObject.h"
#include "game/items/Stats.h"
#include "game/skills/Skill.h"

DESCRIBE(SkillImprovementComponent, SpecialStatsComponent)

void SkillImprovementComponent::ImproveSkill(const Skill& skill) {
    auto waiting = skillImprovements.find(skill.SkillEnum);
    if (waiting == skillImprovements.end()) return;
    for (SkillImprovementStruct& improvement : waiting->second)
        CallStat(improvement.itemStatStruct, nullptr, object->Get<ItemController>(), true);
}

void SkillImprovementComponent::ResetComponent() {
    for (auto& [skill, improvements] : std::exchange(skillImprovements, {}))
        for (const SkillImprovementStruct& improvement : improvements)
            improvement.removeStatAction(*object->Get<ItemController>());
}
