#include "game/stage/SceneControl.h"

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/combat/Player.h"
#include "game/multiplayer/BotPartner.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/platform/AnalyticsManager.h"
#include "game/services/AddressableAssetsManager.h"
#include "game/services/InTutorial.h"
#include "game/services/PoolManager.h"
#include "game/services/ScreenControl.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/CanvasController.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/RunLuck.h"
#include "game/stage/SavedRun.h"
#include "game/stage/sound/EliasController.h"

DESCRIBE(SceneControl, Component)
STARTS_OVER(SceneControl, CurrentScene, LevelsToLoad, EnemyBaseDamage, bonusRoom, nextBonusRoom,
            nextBonusType)

const GamesparksData::LevelData* SceneControl::CurrentLevel() {
    if (bonusRoom) return &*bonusRoom;
    bool isInRun = CurrentScene >= 1 && CurrentScene <= LevelCount();
    return isInRun ? &LevelsToLoad[size_t(CurrentScene - 1)] : nullptr;
}

bool SceneControl::IsLevelOfRun(const std::string& name) {
    return std::any_of(LevelsToLoad.begin(), LevelsToLoad.end(),
                       [&](const auto& level) { return level.LevelName == name; });
}

bool SceneControl::DoLevelsExist(const std::vector<GamesparksData::LevelData>& levels) {
    return std::all_of(levels.begin(), levels.end(), [](const auto& level) {
        return Content::FindFile("scenes", level.LevelName) != nullptr;
    });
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

void SceneControl::PrepareRun(const RunPlan& plan) {
    GameSettings::FrameConfigurationID = plan.frame;
    GameSettings::ActivePoolTag = plan.poolTag;
    GameSettings::CharacterLevelUpParametersID = plan.levelUps;
    GameSettings::SkipCalculatingProgress = !plan.isChapter;
    GameSettings::SaveProgressEnabled = plan.isChapter;
    RunRandom::Luck.Seed = plan.isChapter ? Chance().Range(1, 1 << 30) : 0;
    if (PoolManager::Instance) PoolManager::Instance->FillForRun(plan.poolTag);
    SetLevelsToLoad(plan.levels, plan.enemyDamage);
}

void SceneControl::SetLevelsToLoad(std::vector<GamesparksData::LevelData> levelsToLoad,
                                   int baseEnemyDamage) {
    LevelsToLoad = std::move(levelsToLoad);
    EnemyBaseDamage = baseEnemyDamage;
}

void SceneControl::LoadScene() {
    if (!nextBonusRoom.empty()) return LoadLevel(std::exchange(nextBonusRoom, ""));
    bool isReturningToLastLevel = bonusRoom && CurrentScene == LevelCount();
    if (isReturningToLastLevel) return LoadLevel(LevelsToLoad.back().LevelName);
    if (CurrentScene >= LevelCount()) return;
    const GamesparksData::LevelData& next = LevelsToLoad[size_t(CurrentScene)];
    isCinematic = GameSettings::IsSinglePlayer() && !next.CinematicScene.empty() &&
                  next.CinematicScene != Scenes::ActiveName();
    LoadLevel(isCinematic ? next.CinematicScene : next.LevelName);
}

void SceneControl::VisitBonusRoom(const std::string& room, BonusLevelType type) {
    nextBonusRoom = room;
    nextBonusType = type;
}

void SceneControl::LoadLevel(const std::string& name) {
    if (GameSettings::IsSinglePlayer())
        AddressableAssetsManager::LoadSceneAsync(name);
    else
        PhotonNetworkExtension::LoadLevel(name);
}

void SceneControl::ReloadScene() {
    isRepeat = true;
    Scenes::Load(Scenes::ActiveName());
}

// If the run has unlocked a chapter, the map shows the ship's flight there before the menu opens.
static void LeaveRun() {
    Scenes::Load(GameSettings::AutoCameraMoveOnPlanetMap ? "NewMapScene" : "MenuScene");
}

void SceneControl::LoadMenuScene() {
    SavedRun::Forget();
    if (IsSignedIn()) GamesparksData::PlayerData.RemainingRevives = 1;
    CurrentScene = 0;
    if (!PhotonNetworkExtension::InRoom()) return LeaveRun();
    PhotonNetworkExtension::LeaveRoom();
    StartRoutine(LeaveRoom());
}

Routine SceneControl::LeaveRoom() {
    co_await Until([] { return !PhotonNetworkExtension::InRoom(); });
    PhotonNetworkExtension::Disconnect();
    co_await Seconds(0.1f);
    LeaveRun();
}

// Runs before all other handlers and before the first frame of the new scene.
void SceneControl::OnSceneLoaded(const std::string& scene) {
    if (GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get())
        coordinator->FakePlayerTriggerAutoMove = coordinator->RpcForLoadLvlResived = false;
    if (GameControl::Instance) GameControl::Instance->PrevGameState = GameSettings::GameState;
    if (Player::Instance) Player::Instance->StopAutoMove();
    if (SceneObject* panel = Scenes::Find("FadePanel")) FadePanelAnimator = panel->Get<Animator>();
    if (IsInTutorial()) CheckForPlayerInstantiation();
    if (BotPartner::Instance) BotPartner::Instance->OnStageStart();
    if (GameControl::Instance) GameControl::Instance->ResetSceneSpecificVariables();
    ScreenControl::DefeatOrVictory = false;
    nextBonusRoom.clear();  // in a shared run, only the master client has used it
    if (scene == "MenuScene" || scene == "NewMapScene" || scene == "BenchmarkScene")
        CleanUpRun(scene);
    else
        PrepareLevel(scene);
    isCinematic = isRepeat = false;
    if (Player::Instance && Player::Instance->WanishingTriggered && !IsInTutorial())
        Player::Instance->PlayerWanishing(false, {});
}

// Bonus rooms are recognised by their contents, so that both clients of a shared run count alike.
void SceneControl::CountLevel(const std::string& scene) {
    if (isRepeat) return;
    bool isReturningToLastLevel = bonusRoom && CurrentScene == LevelCount();
    const GamesparksData::LevelData* previousLevel = CurrentLevel();
    if (previousLevel && !IsLevelOfRun(scene) && BonusRoom::Is(scene)) {
        bonusRoom = BonusRoom::RecordOf(scene, *previousLevel, std::exchange(nextBonusType, {}));
        return;
    }
    bonusRoom.reset();
    if (!isCinematic && !isReturningToLastLevel) ++CurrentScene;
}

void SceneControl::PrepareLevel(const std::string& scene) {
    CountLevel(scene);
    if (EliasController::Instance) EliasController::Instance->Enable();
    CheckForPlayerInstantiation();
    GameControl* stage = GameControl::Instance.Get();
    if (stage) stage->FireworksInstantiated = false;
    if (!IsSignedIn() || IsInTutorial()) return;
    AnalyticsManager::LogEvent("battle_room_start");
    if (!stage) return;
    stage->StartBattleTimer = true;
    stage->BattleTimer = 0;
}

void SceneControl::CleanUpRun(const std::string& scene) {
    CurrentScene = 0;
    bonusRoom.reset();
    if (scene == "BenchmarkScene") return;
    GameSettings::GameState = GameState::SinglePlayer;
    if (ModificatorManager::Instance) ModificatorManager::Instance->ResetModificators();
    GamesparksData::SpinningWheelData::ResetDictionary();
    RunRandom::Luck.HasHadPortal = false;
    GamesparksManager::Instance.LogEventRequest(
        GamesparksShortCodes::S_GET_SERVER_TIME,
        GamesparksData::GameSettingsData::GetServerTimeResponse);
    GameSettings::UseDefaultPlayer = true;
    if (Player::Instance) Player::Instance->object->Destroy();
    if (BotPartner::Instance) BotPartner::Instance->object->Destroy();
    if (SceneObject* canvas = Scenes::Find("CanvasCamera(Clone)")) canvas->Destroy();
    if (PrefabManager::EnumToSkillConvertor) PrefabManager::EnumToSkillConvertor->Destroy();
    if (CanvasController::Instance) CanvasController::Instance->object->Destroy();
}

void SceneControl::CheckForPlayerInstantiation() {
    if (!GameSettings::IsSinglePlayer() || Scenes::ActiveName() == "BenchmarkScene") return;
    if (!PrefabManager::Instance) return;
    if (GameSettings::UseDefaultPlayer) PrefabManager::Instance->InstantiatePlayer();
    if (InstantiateCoopFake) PrefabManager::Instance->InstantiateCoopFakePlayer();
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
