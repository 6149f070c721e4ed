#include "game/stage/SceneControl.h"

#include "engine/Log.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/Player.h"
#include "game/multiplayer/FakeCoopBrain.h"
#include "game/multiplayer/FakeCoopPlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/onboarding/TutorialManager.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/AddressableAssetsManager.h"
#include "game/services/EliasController.h"
#include "game/services/PrefabManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/ModificatorManager.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"

DESCRIBE(SceneControl, Component)
STARTS_OVER(SceneControl, CurrentScene, LevelsToLoad, EnemyBaseDamage)

const GamesparksData::LevelData* SceneControl::CurrentLevel() {
    bool isInRun = CurrentScene >= 1 && CurrentScene <= LevelCount();
    return isInRun ? &LevelsToLoad[size_t(CurrentScene - 1)] : nullptr;
}

bool SceneControl::IsLevelOfRun(const std::string& name) {
    return std::any_of(LevelsToLoad.begin(), LevelsToLoad.end(),
                       [&](const auto& level) { return level.LevelName == name; });
}

void SceneControl::OnCreate() {
    if (!Instance) Instance = this;
}
void SceneControl::OnEnable() {
    Scenes::loaded.Add(this, &SceneControl::OnSceneLoaded);
}
void SceneControl::OnDisable() {
    Scenes::loaded.Remove(this, &SceneControl::OnSceneLoaded);
}

void SceneControl::SetLevelsToLoad(std::vector<GamesparksData::LevelData> levelsToLoad,
                                   int baseEnemyDamage) {
    LevelsToLoad = std::move(levelsToLoad);
    EnemyBaseDamage = baseEnemyDamage;
}

void SceneControl::LoadScene() {
    if (CurrentScene >= LevelCount()) return;
    const GamesparksData::LevelData& next = LevelsToLoad[size_t(CurrentScene)];
    if (!GameSettings::IsSinglePlayer()) return PhotonNetworkExtension::LoadLevel(next.LevelName);
    isCinematic = !next.CinematicScene.empty() && next.CinematicScene != Scenes::ActiveName();
    AddressableAssetsManager::LoadSceneAsync(isCinematic ? next.CinematicScene : next.LevelName);
}

void SceneControl::ReloadScene() {
    isAgain = true;
    Scenes::Load(Scenes::ActiveName());
}

void SceneControl::LoadMenuScene() {
    if (GamesparksAuthenticationManager::GamesparksInitialized)
        GamesparksData::PlayerData.RemainingRevives = 1;
    CurrentScene = 0;
    if (!PhotonNetworkExtension::InRoom()) return Scenes::Load("MenuScene");
    PhotonNetworkExtension::LeaveRoom();
    StartRoutine(LeaveRoom());
}

Routine SceneControl::LeaveRoom() {
    co_await Until([] { return !PhotonNetworkExtension::InRoom(); });
    PhotonNetworkExtension::Disconnect();
    co_await Seconds(0.1f);
    Scenes::Load("MenuScene");
}

// Runs before everybody else's handler and before the first frames of the new scene.
void SceneControl::OnSceneLoaded(const std::string& scene) {
    if (GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get())
        coordinator->FakePlayerTriggerAutoMove = false;
    if (GameControl::Instance) GameControl::Instance->PrevGameState = GameSettings::GameState;
    if (Player::Instance) Player::Instance->StopAutoMove();
    if (SceneObject* panel = Scenes::Find("FadePanel")) FadePanelAnimator = panel->Get<Animator>();
    if (TutorialManager::Instance) CheckForPlayerInstantiation();
    if (FakeCoopPlayer::Instance) FakeCoopPlayer::Instance->Brain->OnStageStart();
    if (GameControl::Instance) GameControl::Instance->ResetSceneSpecificVariables();
    ScreenControl::DefeatOrVictory = false;
    if (scene == "MenuScene" || scene == "BenchmarkScene")
        CleanUpRun(scene);
    else
        PrepareLevel();
    isCinematic = isAgain = false;
    if (Player::Instance && Player::Instance->WanishingTriggered && !TutorialManager::Instance)
        Player::Instance->PlayerWanishing(false, {});
}

void SceneControl::PrepareLevel() {
    if (!isCinematic && !isAgain) ++CurrentScene;
    if (EliasController::Instance) EliasController::Instance->Enable();
    CheckForPlayerInstantiation();
    GameControl* stage = GameControl::Instance.Get();
    if (stage) stage->FireworksInstantiated = false;
    if (!GamesparksAuthenticationManager::GamesparksInitialized || TutorialManager::Instance)
        return;
    AnalyticsManager::LogEvent("battle_room_start");
    if (!stage) return;
    stage->StartBattleTimer = true;
    stage->BattleTimer = 0;
}

void SceneControl::CleanUpRun(const std::string& scene) {
    CurrentScene = 0;
    if (scene != "MenuScene") return;
    if (ModificatorManager::Instance) ModificatorManager::Instance->ResetModificators();
    GamesparksData::SpinningWheelData::ResetDictionary();
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_GET_SERVER_TIME,
        GamesparksData::GameSettingsData::GetServerTimeResponse);
    GameSettings::UseDefaultPlayer = true;
    if (Player::Instance) Player::Instance->object->Destroy();
    if (FakeCoopPlayer::Instance) FakeCoopPlayer::Instance->object->Destroy();
    if (SceneObject* canvas = Scenes::Find("CanvasCamera(Clone)")) canvas->Destroy();
    if (PrefabManager::EnumToSkillConvertor) PrefabManager::EnumToSkillConvertor->Destroy();
    if (CanvasController::Instance) CanvasController::Instance->object->Destroy();
}

void SceneControl::CheckForPlayerInstantiation() {
    if (!GameSettings::IsSinglePlayer() || Scenes::ActiveName() == "BenchmarkScene") return;
    if (!PrefabManager::Instance) return;
    if (InstantiateCoopFake)
        PrefabManager::Instance->InstantiateCoopFakePlayer();
    else if (GameSettings::UseDefaultPlayer)
        PrefabManager::Instance->InstantiatePlayer();
}

void SceneControl::SetFade(const char* parameter, bool isOn) {
    if (!FadePanelAnimator)
        if (SceneObject* panel = Scenes::Find("FadePanel"))
            FadePanelAnimator = panel->Get<Animator>();
    if (FadePanelAnimator) FadePanelAnimator->SetBool(parameter, isOn);
}

void SceneControl::StartFadeInAnim() {
    SetFade("FadeOut", true);
}
void SceneControl::StartFadeOutAnim() {
    SetFade("FadeOut", false);
}
void SceneControl::StartFadeOutFakeAnim() {
    if (!FadePanelAnimator) LogError("Set fade panel in StartFadeOutFakeAnim");
    SetFade("FadeOutFake", true);
}
void SceneControl::FalseFadeOutAnimations() {
    SetFade("FadeOutFake", false);
}

bool SceneControl::IsScreenDarkening() const {
    return FadePanelAnimator &&
           (FadePanelAnimator->GetBool("FadeOut") || FadePanelAnimator->GetBool("FadeOutFake"));
}
