// The catalogue of a run's skills, and the pools from which level-ups, angels and totems draw. Each
// run starts with a new one.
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

    // An entry may appear in a pool several times, to be drawn more often.
    std::vector<::SkillUnlockParameters> SkillUnlockParameters;
    std::vector<::SkillIndicator> SkillIndicator;
    std::vector<SkillToIcon> LevelUpSkills, MultiplayerSkills, AngelSkills, AllSkills;

    // Creates a skill for that character; null for a value without one.
    static std::shared_ptr<Skill> ConvertEnumToSkill(Ref<PlayerBehavior> target, Skills skill);
    static const SkillToIcon* Find(Skills skill);  // in this run's catalogue, or null
    static SpriteName IconOf(Skills skill);        // even if it isn't in the catalogue
    SpriteName IndicatorOf(SkillType type) const;  // the icon of the skill's type
    std::vector<SkillToIcon> Draw(std::vector<SkillToIcon> pool, size_t count) const;  // distinct
    // Only skills of use to the hero: no heal at full health, and no one-time skill twice.
    std::vector<SkillToIcon> DrawLevelUpSkills(size_t count) const;
    SkillToIcon DrawAngelSkill() const;  // never the heal
    void InitializeSkillToSelect();      // draws three, and pauses the stage for the choice
    std::vector<Skills>& GetSkillsToSelect() { return _skillsToSelect; }
    void RemoveSkill(Skills skill);  // removes one entry from the level-up pool

protected:
    void CheckContent(ContentReport& report) const override;
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void AddToPools(const std::vector<SkillToIcon>& skills);

    std::vector<Skills> _skillsToSelect;
    bool _multiplayerSkillsAdded = false;
};
