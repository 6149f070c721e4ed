#include "game/skills/NewLevelUpScreenMultiple.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/InGameEvents.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillArea.h"
#include "game/skills/SkillControl.h"
#include "game/stage/StageQuestion.h"

DESCRIBE(NewLevelUpScreenMultiple, NewLevelUpScreen, _selectedSkillsPositions)

void NewLevelUpScreenMultiple::CheckContent(ContentReport& report) const {
    size_t slotCount = _selectedSkillsPositions.size();
    report.Check(slotCount > 0 && Areas.size() >= slotCount,
                 "Areas needs as many cards as _selectedSkillsPositions, at least one");
}

void NewLevelUpScreenMultiple::OnCreate() {
    NewLevelUpScreen::OnCreate();
    if (!Instance) Instance = this;
}

bool NewLevelUpScreenMultiple::HasPartner() const {
    return PhotonNetworkExtension::HasPartner();
}

void NewLevelUpScreenMultiple::Open() {
    ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
    Instance->InitializeScreen();
}

void NewLevelUpScreenMultiple::InitializeScreen() {
    _selectedAreas.clear();
    NewLevelUpScreen::InitializeScreen();
}

bool NewLevelUpScreenMultiple::IsSelected(const SkillArea& area) const {
    return std::ranges::any_of(_selectedAreas, [&](auto& taken) { return taken.Get() == &area; });
}

void NewLevelUpScreenMultiple::SelectSkill(MultipleLevelUpSkillArea& area) {
    if (IsSelected(area)) return;
    Sound::Play("Skill_Click");
    if (!TakesTap()) return;
    area.Move(*_selectedSkillsPositions[_selectedAreas.size()]);
    _selectedAreas.push_back(&area);
    if (!IsFull()) return;
    AddSkills();
    OnSkillSelected();
}

void NewLevelUpScreenMultiple::AddSkills() const {
    for (const Ref<SkillArea>& area : _selectedAreas)
        Player::Instance->SkillControl->AddSkill(area->SkillToGet());
}

// Closes the screen if the player has chosen and was only waiting for the partner; otherwise picks
// the missing skills for the player.
void NewLevelUpScreenMultiple::OnTimeUp() {
    if (SkillSelectedByPlayer) return Close();
    FillRemainingChoices();
    AddSkills();
    OnSkillSelected();
}

// Prefers skills that aren't among those already taken.
void NewLevelUpScreenMultiple::FillRemainingChoices() {
    auto isTaken = [&](Skills skill) {
        return std::ranges::any_of(_selectedAreas,
                                   [&](auto& area) { return area->SkillToGet() == skill; });
    };
    for (bool isSameAllowed : {false, true})
        for (const Ref<SkillArea>& area : Areas)
            if (!IsFull() && !IsSelected(*area) && (isSameAllowed || !isTaken(area->SkillToGet())))
                _selectedAreas.push_back(area);
}

void NewLevelUpScreenMultiple::NotifyPartner() {
    PhotonNetworkExtension::RPC("SyncMultipleLEvelUpScrre", RpcTarget::Others, {},
                                GameManagerForMultiplayer::Instance->photonView);
}

void NewLevelUpScreenMultiple::Close() {
    EndChoice();
    StartRoutine(SwitchScreens());
}

// Waits until the last icon has arrived.
Routine NewLevelUpScreenMultiple::SwitchScreens() {
    co_await Seconds(0.3f);
    if (BotPartner::Instance) BotPartner::Instance->SelectSkill(3);
    Sound::Stop("LevelUpPanel");
    ExperienceLevelController::Instance->LevelUpCounter = 0;
    object->Get<StageQuestion>()->Answer();
    InGameEvents::MultipleLevelUpScreenClose();
}
