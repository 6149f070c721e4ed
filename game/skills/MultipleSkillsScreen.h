// The start of a boss hunt: cards shuffle through the skills, the player picks some of those shown
// when they stop, and the fight begins. In that mode, this screen replaces the usual one.
#pragma once

#include "engine/Component.h"
#include "game/skills/EnumToSkillConverter.h"

class FlyingIcon;
class Image;
class Label;

class MultipleScreenSkillUI : public Component {  // a card
public:
    SkillToIcon SkillData;

    void Initialize(const SkillToIcon& skill);
    void Move(const SceneObject& target);
    void OnBossHuntSkillButtonClick();

private:
    Ref<Image> _skillImage;
    Ref<Label> _skillName, words;  // the skill's name and description
    Ref<FlyingIcon> _icon;
};

class MultipleSkillsScreen : public Component {
public:
    static inline Ref<MultipleSkillsScreen> Instance;

    void InitializeScreen();
    void SelectSkill(MultipleScreenSkillUI& card);
    bool IsSelected(const MultipleScreenSkillUI& card) const;

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Shuffle();
    void Deal();
    Routine Close();

    std::vector<Ref<SceneObject>> _selectedSkillsPosition;    // one for each skill to pick
    float _shuffleInterval = 0.08f, _shuffleDuration = 0.8f;  // seconds

    std::vector<Ref<MultipleScreenSkillUI>> _allSkills, _selectedSkills;
    bool _skillsShuffled = false;
};
