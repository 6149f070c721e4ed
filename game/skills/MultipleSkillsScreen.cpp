#include "game/skills/MultipleSkillsScreen.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/FlyingIcon.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/StageQuestion.h"

DESCRIBE(MultipleScreenSkillUI, Component, _skillImage, _skillName, words, _icon,
         OnBossHuntSkillButtonClick)
DESCRIBE(MultipleSkillsScreen, Component, _selectedSkillsPosition, _shuffleInterval,
         _shuffleDuration)

void MultipleScreenSkillUI::Initialize(const SkillToIcon& skill) {
    SkillData = skill;
    _icon->GoHome();
    _skillImage->sprite = skill.Icon;
    auto made = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill.SkillEnum);
    _skillName->SetText(made ? SkillDescriptionScreen::NameOf(*made) : "");
    words->SetText(made ? SkillDescriptionScreen::Describe(*made) : "");
}

void MultipleScreenSkillUI::Move(const SceneObject& target) {
    _skillName->SetText("");
    words->SetText("");
    _icon->FlyTo(target);
}

void MultipleScreenSkillUI::OnBossHuntSkillButtonClick() {
    MultipleSkillsScreen& screen = *MultipleSkillsScreen::Instance;
    if (!screen.IsSelected(*this)) screen.SelectSkill(*this);
}

void MultipleSkillsScreen::CheckContent(ContentReport& report) const {
    report.Check(!_selectedSkillsPosition.empty(),
                 "_selectedSkillsPosition needs at least one entry");
    report.Check(_shuffleInterval > 0, "_shuffleInterval must be above 0");
}

void MultipleSkillsScreen::OnCreate() {
    if (!Instance) Instance = this;
    for (auto* card : object->GetAllInChildren<MultipleScreenSkillUI>()) _allSkills.push_back(card);
    if (auto* usual = NewLevelUpScreenMultiple::Instance.Get()) usual->object->Destroy();
    object->name = "MultipleSkillsScreen";
    if (ScreenControl::Instance) ScreenControl::Instance->AddScreen(object->Get<CustomScreen>());
}

void MultipleSkillsScreen::InitializeScreen() {
    _selectedSkills.clear();
    _skillsShuffled = false;
    StartRoutine(Shuffle());
}

Routine MultipleSkillsScreen::Shuffle() {
    for (float passed = 0; passed <= _shuffleDuration; passed += _shuffleInterval) {
        Deal();
        Sound::Play("Skill_Shuffle");
        co_await Seconds(_shuffleInterval);
    }
    Deal();
    _skillsShuffled = true;
}

// Excludes the heal, as the hero is unhurt, and skills that only help against several enemies or
// ordinary ones.
static bool HelpsAgainstBoss(const SkillToIcon& skill) {
    constexpr std::array useless{Skills::Heal, Skills::Ricochet, Skills::Lifesteal,
                                 Skills::Headshot};
    return std::ranges::find(useless, skill.SkillEnum) == useless.end();
}

void MultipleSkillsScreen::Deal() {
    const EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    std::vector<SkillToIcon> pool = catalogue.LevelUpSkills;
    std::erase_if(pool, std::not_fn(HelpsAgainstBoss));
    std::vector<SkillToIcon> drawn = catalogue.Draw(pool, _allSkills.size());
    for (size_t i = 0; i < _allSkills.size(); ++i) _allSkills[i]->Initialize(drawn[i]);
}

bool MultipleSkillsScreen::IsSelected(const MultipleScreenSkillUI& card) const {
    return std::ranges::any_of(_selectedSkills, [&](auto& taken) { return taken.Get() == &card; });
}

void MultipleSkillsScreen::SelectSkill(MultipleScreenSkillUI& card) {
    if (!_skillsShuffled) return;
    Sound::Play("Skill_Click");
    if (_selectedSkills.size() == _selectedSkillsPosition.size()) return;
    card.Move(*_selectedSkillsPosition[_selectedSkills.size()]);
    _selectedSkills.push_back(&card);
    if (_selectedSkills.size() < _selectedSkillsPosition.size()) return;
    for (auto& taken : _selectedSkills)
        Player::Instance->SkillControl->AddSkill(taken->SkillData.SkillEnum);
    StartRoutine(Close());
}

Routine MultipleSkillsScreen::Close() {
    co_await Seconds(0.3f);  // lets the last icon arrive
    object->Get<StageQuestion>()->Answer();
    ExperienceLevelController::Instance->LevelUpCounter = 0;
    if (GameControl::Instance) GameControl::Instance->OnSkillsChosen();
}
