#include "game/skills/NewLevelUpScreen.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/PlayerFlash.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillArea.h"
#include "game/stage/GameControl.h"

DESCRIBE(NewLevelUpScreen, Component, Areas)

void NewLevelUpScreen::InitializeScreen() {
    IsScreenActive = true;
    PlayerFlash::Enabled = false;
    ScreenControl::Instance->HideScreen("GameHUD");
    EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    catalogue.InitializeSkillToSelect();
    GameControl::Instance->DestroyMinesInRadius();
    Sound::Play("LevelUpPanel");
    const std::vector<Skills>& drawn = catalogue.GetSkillsToSelect();
    for (size_t i = 0; i < Areas.size(); ++i) {
        const SkillToIcon* offer = EnumToSkillConverter::Find(drawn[i % drawn.size()]);
        Areas[i]->InitializeSkillToGet(offer ? *offer : SkillToIcon{drawn[i % drawn.size()], {}});
        Areas[i]->StartSlotMove();
    }
}

void NewLevelUpScreen::SetCanClick() {
    if (std::all_of(Areas.begin(), Areas.end(),
                    [](auto& area) { return area->IsSlotAnimationFinished; }))
        CanClick = true;
}

std::vector<std::string> NewLevelUpScreen::GetActiveSkills() const {
    std::vector<std::string> names;
    for (auto& area : Areas) names.emplace_back(NameOf(area->SkillToGet()));
    return names;
}
