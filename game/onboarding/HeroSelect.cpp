#include "game/onboarding/HeroSelect.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/menu/ChangeNamePopup.h"
#include "game/menu/CharacterSelectPopup.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/MentorSwicher.h"
#include "game/onboarding/TutorialManager.h"
#include "game/onboarding/TutorialResources.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/FinishedTutorial.h"
#include "game/services/ScreenControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(ShowCharacterSelectTutorial, Component, PathLineGM)
DESCRIBE(TutorialCharacterSelect, Component, cards, CharacterSelection)

// ---- Opening and closing ----

void ShowCharacterSelectTutorial::OnCreate() {
    PathLineGM->SetActive(false);
}

Routine ShowCharacterSelectTutorial::OpenSoon() {
    if (!TutorialManager::Instance) co_return;  // the room was started on its own, for testing
    co_await Seconds(0.1f);
    ShowJoystick(false);
    co_await Seconds(0.2f);
    OpenScreen();
}

void ShowCharacterSelectTutorial::OpenScreen() {
    GameControl::Instance->GamePause = GamePause::YES;
    ScreenControl::Instance->ShowScreen("CharacterSelect");
    Sound::Play("Text_Bubble");
}

// Signed-in players already have a name. Others enter one next; that screen starts the game.
void ShowCharacterSelectTutorial::CloseScreen() {
    if (!IsSignedIn()) {
        ScreenControl::Instance->ShowScreen("ChangeNamePopupTutorial");
        return ChangeNamePopup::Instance->StartTyping();
    }
    GameControl::Instance->GamePause = GamePause::NO;
    ScreenControl::Instance->ShowScreen("GameHUD");
}

// ---- The choice ----

void TutorialCharacterSelect::CharacterSelection(int value) {
    if (std::exchange(isChosen, true)) return;
    Sound::Play("Character_Select");
    if (TutorialManager::Instance) StartRoutine(Choose(value));
}

Routine TutorialCharacterSelect::Choose(int value) {
    const CharacterInfoData& hero = CharacterSelectPopup::Heroes()[size_t(value - 1)];
    GameSettings::SelectedCharacterInfo = std::make_shared<const CharacterInfoData>(hero);
    AnalyticsManager::LogEvent("onboarding_character_select", "character_name", hero.CharacterName);
    if (!HasFinishedTutorial())
        PlayerPrefsManager::Instance.SaveSelectedCharacter(hero.CharacterName);
    for (size_t i = 0; i < cards.size(); ++i)
        if (int(i) == value - 1)
            cards[i]->FindChild("Chosen")->SetActive(true);
        else
            cards[i]->Get<CanvasGroup>()->opacity = 0.55f;
    TutorialManager::Instance->CharacterSelection = value;
    if (TutorialManager::Instance->IsDerov()) {
        if (Mentor::Instance) Mentor::Instance->object->Get<MentorSwicher>()->TurnOnDiz();
        BecomeDerov();
    }
    co_await Seconds(0.3f);
    Begin();
}

// Replaces the default hero, who has been waiting unseen.
void TutorialCharacterSelect::BecomeDerov() {
    TutorialManager& tutorial = *TutorialManager::Instance;
    bool isHeroMissing = !Player::Instance;
    if (Player* other = Player::Instance.Get()) other->object->Destroy();
    if (tutorial.HealthBar) tutorial.HealthBar->Destroy();
    PrefabManager& registry = *PrefabManager::Instance;
    registry.PlayerForTutorial = GameSettings::SelectedCharacterInfo->PlayerPrefab;
    registry.InstantiatePlayer();
    const GamesparksData::ABTestData& test = GamesparksData::ActiveABTest;
    Player::Instance->Stats()->MovementSpeed =
        tutorial.DerovsSpeed *
        (isHeroMissing ? test.FactorOrOne(test.PlayerMovementSpeedMultiplier) : 1);
}

void TutorialCharacterSelect::Begin() {
    TutorialManager& tutorial = *TutorialManager::Instance;
    if (auto* opener = Scenes::FindFirst<ShowCharacterSelectTutorial>()) {
        opener->PathLineGM->SetActive(true);
        opener->CloseScreen();
    }
    ShowJoystick(true);
    tutorial.PauseGateAtBeginning = false;
    if (Player::Instance)
        Player::Instance->object->SetActive(true);
    else
        LogError("<color=purple>TutorialCharacterSelect Player instance iz NULL</color>");
    if (tutorial.HealthBar) tutorial.HealthBar->SetActive(true);
}
