// The catalogue of all skills of a run, and the pools from which a level-up, an angel or a totem
// draws. Each run begins with a new one.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"

class PlayerBehavior;
class Skill;

struct SkillToIcon {
    Skills SkillEnum = Skills::Shield;
    SpriteName Icon;
    ::SkillType SkillType = ::SkillType::Offensive;
    bool operator==(const SkillToIcon&) const = default;
};

struct SkillIndicator {
    ::SkillType SkillType = ::SkillType::Offensive;
    SpriteName IndicatorIcon;
};

struct SkillUnlockParameters {
    int ChapterToBeat = 0;
    std::vector<SkillToIcon> Skills;
};

class EnumToSkillConverter : public Component {
public:
    static inline Ref<EnumToSkillConverter> Instance;

    // An entry may stand in a pool more than once: it is then drawn more often.
    std::vector<::SkillUnlockParameters> SkillUnlockParameters;
    std::vector<::SkillIndicator> SkillIndicator;
    std::vector<SkillToIcon> LevelUpSkills, MultiplayerSkills, AngelSkills, AllSkills;

    // A new skill for that character; none for a value without one.
    static std::shared_ptr<Skill> ConvertEnumToSkill(Ref<PlayerBehavior> target, Skills skill);
    static const SkillToIcon* Find(Skills skill);  // in this run's catalogue, or null
    static SpriteName IconOf(Skills skill);        // also of what it does not offer
    SpriteName IndicatorOf(SkillType type) const;  // the family's sign
    std::vector<SkillToIcon> Draw(std::vector<SkillToIcon> pool, size_t count) const;  // different
    // Of use to the hero: of what he can have only once, he lacks it.
    std::vector<SkillToIcon> DrawLevelUpSkills(size_t count) const;
    SkillToIcon DrawAngelSkill() const;  // and not the heal
    void InitializeSkillToSelect();      // draws three, and pauses the stage for the choice
    std::vector<Skills>& GetSkillsToSelect() { return _skillsToSelect; }
    void RemoveSkill(Skills skill);  // one entry, from what level-ups offer

protected:
    void CheckContent(ContentReport& report) const override;
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Offer(const std::vector<SkillToIcon>& skills);

    std::vector<Skills> _skillsToSelect;
    bool _multiplayerSkillsAdded = false;
};
