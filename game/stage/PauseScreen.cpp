#include "game/stage/PauseScreen.h"

#include "engine/Describe.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Joystick.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/items/LootDisplay.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/services/InTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillUIControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"

DESCRIBE(PauseScreen, Component, screen, lootDisplay, singlePlayerSkillControl, PartnerSkills, loot,
         warning)

bool PauseScreen::PausesStage() {
    return GameSettings::IsSinglePlayer() && !BotPartner::Instance;
}

static const PlayerBehavior* Partner() {
    if (BotPartner::Instance) return BotPartner::Instance.Get();
    auto& others = ResourcesManager::Instance->FakePlayers;
    return others.empty() ? nullptr : others.front().Get();
}

void PauseScreen::Init() {
    auto skillsOf = [](const PlayerBehavior* player) {
        return player && player->SkillControl ? player->SkillControl->GetAllSkills()
                                              : std::vector<std::shared_ptr<Skill>>();
    };
    singlePlayerSkillControl->UpdateUI(skillsOf(Player::Instance.Get()));
    PartnerSkills->UpdateUI(skillsOf(Partner()));
    warning->SetActive(!PausesStage());
    loot->SetActive(true);
    lootDisplay->Init();
    loot->SetActive(loot->GetInChildren<LootUI>());
    if (GameControl::Instance && GameControl::Instance->Joystick)
        GameControl::Instance->Joystick->Center();
}

void PauseScreen::FreezeStage() {
    GameControl& stage = *GameControl::Instance;
    stage.GamePause = GamePause::YES;
    stage.PauseButtonClicked = isStageFrozen = true;
    stage.PauseAllAnimators();
    stage.PauseAllParticleEffects();
}

void PauseScreen::UnfreezeStage() {
    if (!std::exchange(isStageFrozen, false)) return;
    GameControl& stage = *GameControl::Instance;
    stage.PauseButtonClicked = false;
    stage.ResumeAllAnimators();
    stage.ResumeAllParticleEffects();
}

void PauseScreen::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage) return;
    if (screen->IsOpen() && screen->IsScreenActive()) {
        if (Player* hero = Player::Instance.Get()) hero->Animator->SetBool("Run", false);
        if (PausesStage()) stage->GamePause = GamePause::YES;
    }
    // Another screen may have replaced this one.
    if (!screen->IsOpen()) UnfreezeStage();
    if (stage->Joystick) ShowJoystick(*stage);
}

void PauseScreen::ShowJoystick(GameControl& stage) const {
    SceneObject& stick = *stage.Joystick->object;
    bool isAlone = GameSettings::IsSinglePlayer();
    if (screen->CanvasGroup->opacity == 0 && !(isAlone && IsInTutorial()))
        stick.SetActive(true);
    else if (!isAlone && screen->IsScreenActive())
        stick.SetActive(false);
}
