// Shows the name and description of the skill that the hero has just gained.
#pragma once

#include <string>

#include "engine/Component.h"

class Animator;
class Image;
class Label;
class Skill;

class SkillDescriptionScreen : public Component {
public:
    static inline Ref<SkillDescriptionScreen> Instance;

    void ShowSkill(const Skill& skill);
    void Disable();  // hides it at once

    // In the player's language, as shown on cards.
    static const std::string& NameOf(const Skill& skill);
    static const std::string& Describe(const Skill& skill);  // one sentence

protected:
    void OnCreate() override;

private:
    Ref<Label> _skillName, _skillDescription;
    Ref<Image> _icon;
    Ref<Animator> _anim;
};
