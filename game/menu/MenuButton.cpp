#include "game/menu/MenuButton.h"

#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DropDown.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/PauseScreen.h"
#include "game/stage/Portals.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(MenuButton, Component, LoadSelectLevelDropdown, _homeButton, _skipTutorialButton,
         _pauseScreenElements, developerButtons, OnPauseClick, OnBackToGameClick, OnHomeButtomClick,
         OnCancelHomeScreenButtonClick, OnButtonClick, OnKillButtonClick, OnInvincibleClick,
         OnLoadLevelButtonClik, OnGoodBonusLevelClick, OnBadBonusLevelClick)

void MenuButton::OnFirstFrame() {
    developerButtons->SetActive(Developer::isOn);
    object->Get<CustomScreen>()->shown.Add(this, &MenuButton::UpdateExitButtons);
}

// Called whenever the pause screen opens, even if a lost connection has opened it.
void MenuButton::UpdateExitButtons() {
    bool isInTutorial = bool(TutorialManager::Instance);
    _homeButton->SetShown(!isInTutorial || HasFinishedTutorial());
    _skipTutorialButton->SetActive(isInTutorial);
}

// Pausing isn't possible during the black fade to the next level.
void MenuButton::OnPauseClick() {
    if (!GameControl::Instance || SceneControl::Instance->IsScreenDarkening()) return;
    ScreenControl::Instance->ShowScreen("PauseScreen");
    PlayerFlash::Enabled = false;
    if (PauseScreen::PausesStage()) PauseScreen::Instance->FreezeStage();
    PauseScreen::Instance->Init();
    if (Developer::isOn) DropdownList();
}

static void ShowFight() {
    PauseScreen::Instance->UnfreezeStage();
    ScreenControl::Instance->ShowScreen("GameHUD");
    GameControl::Instance->GamePause = GamePause::NO;
    PlayerFlash::Enabled = true;
}

void MenuButton::OnBackToGameClick() {
    _pauseScreenElements->Show();
    ShowFight();
    if (Player::Instance) Player::Instance->ContinueAutoMove();
}

void MenuButton::OnHomeButtomClick() {
    if (GameControl::Instance->SkipToResult()) return OnBackToGameClick();
    ScreenControl::Instance->OnlyShowScreen("HomeScreenPopup");
}
void MenuButton::OnCancelHomeScreenButtonClick() {
    ScreenControl::Instance->HideScreen("HomeScreenPopup");
}

void MenuButton::OnButtonClick() {
    // The result may have been decided since the question was asked.
    if (GameControl::Instance->SkipToResult()) return OnBackToGameClick();
    if (TutorialManager* tutorial = TutorialManager::Instance.Get()) {
        tutorial->object->Destroy();
        if (Mentor::Instance) Mentor::Instance->object->Destroy();
    }
    PauseScreen::Instance->UnfreezeStage();  // some of the paused objects persist into the menu
    PlayerFlash::Enabled = true;
    if (EliasController::Instance) EliasController::Instance->Disable();
    GameSettings::GameState = GameState::SinglePlayer;
    SceneControl::Instance->LoadMenuScene();
    AnalyticsManager::LogEvent("battle_room_fail", "battle_fail_reason", "quit_to_menu");
    if (IsSignedIn() && GamesparksData::UserData::GetTotalPlaycount() == 2)
        GameSettings::ActivateTopBarSpinnerChalengeButton = true;
}

// ---- For developers ----

void MenuButton::OnKillButtonClick() {
    GameControl::Instance->KillAllEnemies();
}

void MenuButton::OnInvincibleClick() {
    bool& isInvincible = Player::Instance->Stats()->IsInvincible;
    isInvincible = !isInvincible;
}

void MenuButton::DropdownList() {
    std::vector<std::string>& names = LoadSelectLevelDropdown->options;
    names.clear();
    for (const auto& level : SceneControl::LevelsToLoad) names.push_back(level.LevelName);
    if (TutorialManager::Instance) names = TutorialManager::Instance->TutorialScenes;
    LoadSelectLevelDropdown->ShowOptions();
    LoadSelectLevelDropdown->SetValue(SceneControl::CurrentScene - 1);
}

void MenuButton::OnLoadLevelButtonClik() {
    OnKillButtonClick();
    PlayerPrefsManager::LoadedFlag = false;
    ShowFight();
    DropdownValueToSceneIndex();
}

// Choosing the first level starts a new run.
void MenuButton::DropdownValueToSceneIndex() {
    int chosen = LoadSelectLevelDropdown->Value();
    if (TutorialManager* tutorial = TutorialManager::Instance.Get()) {
        tutorial->ActiveScene = chosen;
        return tutorial->LoadTutorialScenes();
    }
    SceneControl::CurrentScene = chosen;
    GameControl::Instance->lastLoadedSceneIndex = float(chosen);
    if (chosen == 0) {
        GameControl::Instance->object->Destroy();
        if (GameManagerForMultiplayer::Instance)
            GameManagerForMultiplayer::Instance->object->Destroy();
        if (ResourcesManager::Instance) ResourcesManager::Instance->object->Destroy();
    }
    SceneControl::Instance->LoadScene();
}

// Not available in the tutorial, which has no way to a bonus room and back.
static void OpenBonusLevel(bool isGood, BonusLevelType type) {
    if (TutorialManager::Instance) return;
    ShowFight();
    GoodPotral::Open(isGood, type);
}

void MenuButton::OnGoodBonusLevelClick() {
    OpenBonusLevel(true, BonusLevelType::Regular);
}
void MenuButton::OnBadBonusLevelClick() {
    OpenBonusLevel(false, BonusLevelType::Epic);
}
