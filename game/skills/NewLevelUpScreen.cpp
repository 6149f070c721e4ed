#include "game/skills/NewLevelUpScreen.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/PlayerFlash.h"
#include "game/multiplayer/FakeCoopPlayer.h"
#include "game/onboarding/TutorialManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillArea.h"
#include "game/stage/GameControl.h"

DESCRIBE(NewLevelUpScreen, Component, Areas)

// Level-ups of the tutorial are prepared, all others are drawn.
static std::vector<SkillToIcon> Offers() {
    TutorialManager* tutorial = TutorialManager::Instance.Get();
    if (tutorial && !tutorial->TutorialSkills.empty()) return tutorial->SetTutorialSkills();
    EnumToSkillConverter::Instance->InitializeSkillToSelect();
    std::vector<SkillToIcon> offers;
    for (Skills skill : EnumToSkillConverter::Instance->GetSkillsToSelect()) {
        const SkillToIcon* entry = EnumToSkillConverter::Find(skill);
        offers.push_back(entry ? *entry : SkillToIcon{skill, {}});
    }
    return offers;
}

void NewLevelUpScreen::InitializeScreen() {
    IsScreenActive = true;
    PlayerFlash::Enabled = false;
    GameControl::Instance->GamePause = GamePause::YES;
    ScreenControl::Instance->HideScreen("GameHUD");
    std::vector<SkillToIcon> offers = Offers();
    GameControl::Instance->DestroyMinesInRadius();
    Sound::Play("LevelUpPanel");
    for (size_t i = 0; i < Areas.size(); ++i) {
        Areas[i]->InitializeSkillToGet(offers[i % offers.size()]);
        Areas[i]->StartSlotMove();
    }
}

void NewLevelUpScreen::SetCanClick() {
    if (!std::all_of(Areas.begin(), Areas.end(),
                     [](auto& area) { return area->IsSlotAnimationFinished; }))
        return;
    CanClick = true;
    if (FakeCoopPlayer::Instance) FakeCoopPlayer::Instance->LevelingUp = true;
}

std::vector<std::string> NewLevelUpScreen::GetActiveSkills() const {
    std::vector<std::string> names;
    for (auto& area : Areas) names.emplace_back(NameOf(area->SkillToGet()));
    return names;
}
