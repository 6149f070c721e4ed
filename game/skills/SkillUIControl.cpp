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

DESCRIBE(SkillUIControl, Component, _skillImages, section, words, chosen, skillName,
         skillDescription, Describe)
DESCRIBE(SkillUIControlMultiplayer, Component, SkillImages, Describe)

void SkillUIControl::OnCreate() {
    if (!Instance) Instance = this;
}

void SkillUIControl::OnFirstFrame() {
    UpdateUI(Player::Instance ? Player::Instance->SkillControl->GetAllSkills()
                              : std::vector<std::shared_ptr<Skill>>());
}

// Skills that every hero has, and the heal, which is used up at once, have no icon here.
static bool IsShown(const Skill& skill) {
    return !IsExactly<BasicShoot>(skill) && !IsExactly<BasicSkill>(skill) &&
           skill.SkillEnum != Skills::Heal;
}

// Returns the skills that the slots now show, in order.
static std::vector<std::shared_ptr<Skill>> Fill(const std::vector<Ref<Image>>& slots,
                                                const std::vector<std::shared_ptr<Skill>>& skills) {
    std::vector<std::shared_ptr<Skill>> shown;
    for (const std::shared_ptr<Skill>& skill : skills)
        if (shown.size() < slots.size() && IsShown(*skill)) shown.push_back(skill);
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->object->Parent()->SetActive(i < shown.size());
        if (i < shown.size()) slots[i]->sprite = EnumToSkillConverter::IconOf(shown[i]->SkillEnum);
    }
    return shown;
}

void SkillUIControl::UpdateUI(const std::vector<std::shared_ptr<Skill>>& skills) {
    shown = Fill(_skillImages, skills);
    section->SetActive(!shown.empty());
    words->SetActive(false);
    chosen->SetActive(false);
    if (!shown.empty()) ShowHint();
}

void SkillUIControl::Describe(int slot) {
    if (slot >= 0 && size_t(slot) < shown.size())
        Explain(*shown[size_t(slot)], *_skillImages[size_t(slot)]);
}

void SkillUIControl::ShowHint() {
    ShowTexts("", LocalizationController::GetSingleText("Pause_Touch_Skill"));
}

void SkillUIControl::Explain(const Skill& skill, const Image& icon) {
    chosen->SetParent(icon.object->Parent(), false);
    chosen->SetActive(true);
    ShowTexts(SkillDescriptionScreen::NameOf(skill), SkillDescriptionScreen::Describe(skill));
}

void SkillUIControl::ShowTexts(const std::string& name, const std::string& description) {
    words->SetActive(true);
    skillName->object->SetActive(!name.empty());
    skillName->SetText(name);
    skillDescription->SetText(description);
}

void SkillUIControlMultiplayer::UpdateUI(const std::vector<std::shared_ptr<Skill>>& skillsToShow) {
    shown = Fill(SkillImages, skillsToShow);
    object->SetActive(!shown.empty());
    if (!shown.empty()) SkillUIControl::Instance->ShowHint();
}

void SkillUIControlMultiplayer::Describe(int slot) {
    if (slot >= 0 && size_t(slot) < shown.size())
        SkillUIControl::Instance->Explain(*shown[size_t(slot)], *SkillImages[size_t(slot)]);
}
