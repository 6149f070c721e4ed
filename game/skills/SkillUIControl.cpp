#include "game/skills/SkillUIControl.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/combat/Player.h"
#include "game/services/LocalizationController.h"
#include "game/skills/BulletSkills.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/skills/WeaponSkills.h"

DESCRIBE(SkillUIControl, Component, _skillImages, section, chosen, skillName, skillDescription,
         Describe)

void SkillUIControl::OnCreate() {
    if (!Instance) Instance = this;
}

void SkillUIControl::OnFirstFrame() {
    UpdateUI(Player::Instance ? Player::Instance->SkillControl->GetAllSkills()
                              : std::vector<std::shared_ptr<Skill>>());
}

// What every hero has, and what is used up when it is taken, has no icon here.
static bool IsShown(const Skill& skill) {
    return !IsExactly<BasicShoot>(skill) && !IsExactly<BasicSkill>(skill) &&
           skill.SkillEnum != Skills::Heal;
}

void SkillUIControl::UpdateUI(const std::vector<std::shared_ptr<Skill>>& skills) {
    shown.clear();
    for (const std::shared_ptr<Skill>& skill : skills)
        if (shown.size() < _skillImages.size() && IsShown(*skill)) shown.push_back(skill);
    for (size_t i = 0; i < _skillImages.size(); ++i) {
        _skillImages[i]->object->Parent()->SetActive(i < shown.size());
        if (i < shown.size())
            _skillImages[i]->sprite = EnumToSkillConverter::IconOf(shown[i]->SkillEnum);
    }
    section->SetActive(!shown.empty());
    chosen->SetActive(false);
    Tell("", LocalizationController::GetSingleText("Pause_Touch_Skill"));
}

void SkillUIControl::Describe(int slot) {
    if (slot < 0 || size_t(slot) >= shown.size()) return;
    chosen->SetParent(_skillImages[size_t(slot)]->object->Parent(), false);
    chosen->SetActive(true);
    Tell(shown[size_t(slot)]->Name, SkillDescriptionScreen::Describe(*shown[size_t(slot)]));
}

void SkillUIControl::Tell(const std::string& name, const std::string& description) {
    skillName->object->SetActive(!name.empty());
    skillName->SetText(name);
    skillDescription->SetText(description);
}
