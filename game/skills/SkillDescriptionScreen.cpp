#include "game/skills/SkillDescriptionScreen.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/services/LocalizationController.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/Skill.h"

DESCRIBE(SkillDescriptionScreen, Component, _skillName, _skillDescription, _icon, _anim)

void SkillDescriptionScreen::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
}

static const std::string& TextOf(const Skill& skill, const char* suffix) {
    std::string key = skill.Name + suffix;
    std::replace(key.begin(), key.end(), ' ', '_');
    return LocalizationController::GetSingleText(key);
}
const std::string& SkillDescriptionScreen::NameOf(const Skill& skill) {
    return TextOf(skill, "_Name");
}
const std::string& SkillDescriptionScreen::Describe(const Skill& skill) {
    return TextOf(skill, "_Description");
}

void SkillDescriptionScreen::ShowSkill(const Skill& skill) {
    _skillName->SetText(NameOf(skill));
    _skillDescription->SetText(Describe(skill));
    _icon->sprite = EnumToSkillConverter::IconOf(skill.SkillEnum);
    _anim->ResetTrigger("Reset");
    _anim->SetTrigger("Open");
}

void SkillDescriptionScreen::Disable() {
    _anim->ResetTrigger("Open");
    _anim->SetTrigger("Reset");
}
