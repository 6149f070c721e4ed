#include "game/stage/NextLevel.h"

#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/physics/Collider.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/InTutorial.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/TutorialInfoDescription.h"
#include "game/stage/TutorialRun.h"
#include "game/stage/VictoryScreen.h"

DESCRIBE(NextLevel, Component, volume)

using GamesparksData::PlayerData;

void NextLevel::OnEnable() {
    Scenes::loaded.Add(this, &NextLevel::OnSceneLoaded);
}
void NextLevel::OnDisable() {
    Scenes::loaded.Remove(this, &NextLevel::OnSceneLoaded);
}

void NextLevel::OnSceneLoaded(const std::string&) {
    volume->SetEnabled(false);
    isUsed = false;
    if (SceneControl::Instance) SceneControl::Instance->AlreadyStarted = false;
    if (Player::Instance) Player::Instance->SetWaitTime();
    if (!GameSettings::IsSinglePlayer() && GameControl::Instance)
        GameControl::Instance->SetMultiplayerPlayerPosition();
    HintAtHeroTrait();
}

// Shown from the first fight of each run until the third, or until the player has learnt the trait.
void NextLevel::HintAtHeroTrait() {
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    bool canCharge = level && level->EnemyConfiguration >= 0;  // there is somebody to charge at
    if (!canCharge || IsInTutorial() || !IsSignedIn()) return;
    if (!PlayerData.HasTalent(Talents::SecondaryAttackPower)) return;
    constexpr auto key = TutorialInfoDescription::HeroTraitState;
    int fights = Preferences::GetInt(key);
    if (fights > 2) return;
    Preferences::SetInt(key, fights + 1);
    TutorialInfoDescription* box = TutorialInfoDescription::Instance.Get();
    if (box && fights == 0) box->HeroTraitInfoShowText();
    if (box && fights == 2) box->Disable();
}

// A hero who has fallen in the exit gets his result, or leaves once he is revived.
void NextLevel::OnFrame() {
    if (isUsed || !GameControl::Instance || !GameControl::Instance->EndStageFlag) return;
    bool canLeave = !ExperienceLevelController::IsLevelUpPending() && !Player::IsDown();
    if (volume->IsEnabled() != canLeave) volume->SetEnabled(canLeave);
}

void NextLevel::OnTriggerEnter(Collider* other) {
    GameControl* stage = GameControl::Instance.Get();
    const std::string& tag = other->object->tag;
    bool isPlayer = tag == "Player" || tag == "PlayerCoopFake";
    if (!isPlayer || !stage || !stage->EndStageFlag || std::exchange(isUsed, true)) return;
    volume->SetEnabled(false);
    PlayerFlash::Enabled = false;
    if (SkillDescriptionScreen::Instance) SkillDescriptionScreen::Instance->Disable();
    Report();
    PlayerPrefsManager::LoadedFlag = false;
    if (IsInTutorial()) return LeaveTutorial();
    if (CameraFollow* camera = Scenes::FindFirst<CameraFollow>()) camera->SetEnabled(false);
    if (SceneControl::IsLastLevel())
        Win();
    else
        LoadNextLevel();
}

void NextLevel::Report() {
    if (!IsInTutorial()) {
        AnalyticsManager::LogEvent("battle_room_win");
        GameControl::Instance->StartBattleTimer = false;
    }
    AnalyticsManager::LogAttribution(
        "level_finished", {{"level_name", Scenes::ActiveName()},
                           {"chapter_index", std::to_string(GameSettings::ChapterToPlayID)}});
}

void NextLevel::LeaveTutorial() {
    if (!TutorialRun::Present->CheckIsTutorialFinish()) SceneControl::Instance->StartFadeInAnim();
    if (TutorialInfoDescription::Instance) TutorialInfoDescription::Instance->Disable();
}

void NextLevel::Win() {
    if (SceneObject* canvas = Scenes::Find("CanvasCamera(Clone)"))
        if (CanvasGroup* group = canvas->Get<CanvasGroup>()) group->blocksTouches = false;
    VictoryScreen::Open();
    if (!GameSettings::IsSinglePlayer()) {
        if (PhotonNetworkExtension::PlayersInRoom() > 1)
            PhotonNetworkExtension::RPC("ShowVictoryScreen", RpcTarget::Others, {},
                                        Player::Instance->PlayerObservable->photonView);
        return GameManagerForMultiplayer::LeaveRoom();
    }
    if (!IsSignedIn() || GameSettings::CurrentEvent) return;
    for (auto& played : PlayerData.PlaythroughData)
        if (played.ChapterIndex == GameSettings::ChapterToPlayID)
            return AnalyticsManager::LogEvent("battle_chapter_win");
}

void NextLevel::LoadNextLevel() {
    GameControl::Instance->lastLoadedSceneIndex = float(SceneControl::CurrentScene + 1);
    if (GameSettings::IsSinglePlayer())
        SceneControl::Instance->StartFadeInAnim();
    else
        LoadNextLevelTogether();
}

// If both players have reached the exit, the master client starts the change. A dead player is
// never left behind.
void NextLevel::LoadNextLevelTogether() {
    GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    if (!coordinator || coordinator->RpcForLoadLvlResived ||
        (coordinator->FakePlayerTriggerAutoMove && !PhotonNetworkExtension::IsMasterClient()))
        return;
    bool areRevivesUsedUp =
        coordinator->OtherPlayerDontHaveRevive && PlayerData.RemainingRevives < 1;
    if (ResourcesManager::IsPartnerDead() || areRevivesUsedUp)
        return coordinator->StartCoroutineWaitFakeBeAlive();
    PhotonNetworkExtension::RPC("StartFakeFadeAnim", RpcTarget::All, {}, coordinator->photonView);
}
