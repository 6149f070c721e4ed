#include "game/stage/FadePanel.h"

#include "engine/animation/Animator.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/onboarding/TutorialManager.h"
#include "game/services/ScreenControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/SceneControl.h"

DESCRIBE(FadePanel, Component, AnimatorComponent, LoadLevelEvent, PauseFadeInMultiplayer,
         EnablePlayerFlash)

static bool IsStageRunning() {
    return !GameControl::Instance || !GameControl::Instance->IsPaused();
}
static bool IsHeroDead() {
    return Player::Instance && Player::Instance->PlayerDied;
}

void FadePanel::OnEnable() {
    Scenes::loaded.Add(this, &FadePanel::OnSceneLoaded);
}
void FadePanel::OnDisable() {
    Scenes::loaded.Remove(this, &FadePanel::OnSceneLoaded);
}

void FadePanel::OnSceneLoaded(const std::string&) {
    if (!AnimatorComponent) return;
    AnimatorComponent->SetBool("FadeOut", false);
    if (GameSettings::IsSinglePlayer()) AnimatorComponent->Play("FadeIn");
}

void FadePanel::LoadLevelEvent() {
    if (GameControl::Instance && GameControl::Instance->BonusLevel)
        Scenes::Load("MenuScene");
    else if (IsStageRunning())
        LoadNextScene();
    else
        _isBeingPaused = true;
}

void FadePanel::OnFrame() {
    if (!_isBeingPaused) return;
    bool isRunning = IsStageRunning();
    if (!isRunning && !ScreenControl::DefeatOrVictory) return;
    _isBeingPaused = false;
    if (!isRunning || !IsHeroDead()) LoadNextScene();
}

void FadePanel::LoadNextScene() {
    if (TutorialManager* tutorial = TutorialManager::Instance.Get())
        return tutorial->IsTutorialFinish ? tutorial->LoadMenuScene()
                                          : tutorial->LoadTutorialScenes();
    if (SceneControl::IsLastLevel() || IsHeroDead())
        SceneControl::Instance->LoadMenuScene();
    else
        SceneControl::Instance->LoadScene();
}

void FadePanel::PauseFadeInMultiplayer() {
    if (GameSettings::IsSinglePlayer()) SceneControl::Instance->StartFadeOutAnim();
}

void FadePanel::EnablePlayerFlash() {
    PlayerFlash::Enabled = true;
}
