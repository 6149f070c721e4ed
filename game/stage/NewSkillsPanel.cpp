#include "game/stage/NewSkillsPanel.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/VictoryScreen.h"

DESCRIBE(NewSkillsInfo, void, Name, Icon)
DESCRIBE(NewSkillsPanel, Component, _newSkills, _lootScreen, _animator, CanClose, TapToClose)

void NewSkillsPanel::OnCreate() {
    if (!Instance) Instance = this;
}

static std::string SeenKey() {
    return Text(GamesparksData::PlayerData.MapProgress.Chapter, "_Victory_Screen");
}

// By now the next chapter is selected, unless an older chapter or another mode was won. Players who
// replay the last chapter have already seen its skills.
const SkillUnlockParameters* NewSkillsPanel::Unlocked() {
    if (!EnumToSkillConverter::Instance || !Instance || Preferences::Has(SeenKey())) return nullptr;
    bool isNewest = GameSettings::ChapterToPlayID >= GamesparksData::PlayerData.MapProgress.Chapter;
    if (!isNewest || !GameSettings::SaveProgressEnabled) return nullptr;
    for (const SkillUnlockParameters& entry : EnumToSkillConverter::Instance->SkillUnlockParameters)
        if (entry.ChapterToBeat + 1 == GameSettings::ChapterToPlayID) return &entry;
    return nullptr;
}

void NewSkillsPanel::InitializeUnlockedSkills() {
    const std::vector<SkillToIcon>& skills = Unlocked()->Skills;
    for (size_t i = 0; i < _newSkills.size(); ++i) {
        const auto& [name, icon] = _newSkills[i];
        icon->object->Parent()->SetActive(i < skills.size());
        if (i >= skills.size()) continue;
        icon->sprite = skills[i].Icon;
        auto skill =
            EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skills[i].SkillEnum);
        name->SetText(skill ? SkillDescriptionScreen::NameOf(*skill) : "");
    }
}

void NewSkillsPanel::OnFrame() {
    if (_countdownStarted && (_countdownTimer -= FrameTime()) <= 0) {
        VictoryScreen::Instance->animator->SetEnabled(false);
        _countdownStarted = false;
        _hideLootScreen = true;
    }
    if (!_hideLootScreen) return;
    _lootScreen->opacity = Lerp(_lootScreen->opacity, 0, 5 * FrameTime());
    if (_lootScreen->opacity > 0.1f) return;
    _lootScreen->opacity = 0;
    _hideLootScreen = false;
    OpenScreen();
}

void NewSkillsPanel::OpenScreen() {
    _animator->SetEnabled(true);
    _animator->SetBool("OpenScreen", true);
}

void NewSkillsPanel::ReturnToLoot() {
    if (!_canClose) return;  // the loot is still visible
    _animator->SetEnabled(false);
    object->Get<CanvasGroup>()->opacity = 0;
    _lootScreen->opacity = 1;
}

void NewSkillsPanel::CanClose() {
    _canClose = VictoryScreen::Instance->canTap = true;
    Preferences::SetInt(SeenKey(), 1);
}

void NewSkillsPanel::TapToClose() {
    if (_canClose) VictoryScreen::Instance->TapToClose();
}
