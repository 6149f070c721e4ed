#include "game/onboarding/TutorialManager.h"

#include "engine/Describe.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/EnumToSkillConverter.h"

DESCRIBE(TutorialSkillSet, void, FirstSkill, SecondSkill, ThirdSkill, RecomendedSkillIndex)
DESCRIBE(WheelSkills, void, RewardType, SkillEnum, RewardValue)
DESCRIBE(WheelReward, void, MainSkill, OtherSkills)

std::vector<SkillToIcon> TutorialManager::SetTutorialSkills() {
    auto set = size_t(Player::Instance->Stats()->Level - 2);
    const TutorialSkillSet& chosen = TutorialSkills[set < TutorialSkills.size() ? set : 0];
    RecomendedSkillIndex = chosen.RecomendedSkillIndex;
    std::vector<SkillToIcon> offers;
    for (Skills skill : {chosen.FirstSkill, chosen.SecondSkill, chosen.ThirdSkill}) {
        const SkillToIcon* entry = EnumToSkillConverter::Find(skill);
        offers.push_back(entry ? *entry : SkillToIcon());
    }
    return offers;
}
