#include "game/stage/FadePanel.h"

#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/ScreenControl.h"
#include "game/stage/EndScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"
#include "game/stage/TutorialRun.h"

DESCRIBE(FadePanel, Component, AnimatorComponent, LoadingImage, LoadLevelEvent,
         PauseFadeInMultiplayer, FadeFakeOutEvent, EnablePlayerFlash, EnablePlayButton)
DESCRIBE(FadePanelCinematic, Component, FadeFakeOutEvent)

void FadePanel::OnEnable() {
    Scenes::loaded.Add(this, &FadePanel::OnSceneLoaded);
}
void FadePanel::OnDisable() {
    Scenes::loaded.Remove(this, &FadePanel::OnSceneLoaded);
}

void FadePanel::OnFirstFrame() {
    if (AnimatorComponent) _animatorSpeedHolder = AnimatorComponent->speed;
}

void FadePanel::OnSceneLoaded(const std::string&) {
    if (!AnimatorComponent) return;
    AnimatorComponent->SetBool("FadeOut", false);
    if (GameSettings::IsSinglePlayer()) AnimatorComponent->Play("FadeIn");
}

bool FadePanel::CanLoadNextScene() const {
    // Once the run's result is closed, there is nothing left to wait for.
    if (ScreenControl::DefeatOrVictory && !EndScreen::IsShown()) return true;
    bool isRunning = !IsStagePaused();
    return isRunning && (GameSettings::IsSinglePlayer() || Player::IsDown() ||
                         !ResourcesManager::IsPartnerDead());
}

void FadePanel::LoadLevelEvent() {
    if (CanLoadNextScene())
        LoadNextScene();
    else
        _isBeingPaused = true;
}

// With a partner, neither screen may clear before the other.
static bool IsAskedAlone() {
    return GameSettings::IsSinglePlayer() && ScreenControl::Instance &&
           ScreenControl::Instance->HasOpenQuestion();
}

// Only shown if the wait is longer than the short black fade at each gate.
void FadePanel::UpdateLoadingImage() {
    bool isWaiting = _isBeingPaused || _isDarkForBoth || _alreadyPaused;
    _waitingTime = isWaiting && !GameSettings::IsSinglePlayer() ? _waitingTime + FrameTime() : 0;
    if (LoadingImage) LoadingImage->SetActive(_waitingTime > 0.5f);
}

void FadePanel::OnFrame() {
    UpdateLoadingImage();
    _sendRPCTimer -= FrameTime();
    // If the partner is lost while the screen is black for both, the wait would never end.
    if (_isDarkForBoth && GameSettings::IsSinglePlayer()) {
        _isDarkForBoth = SceneControl::Instance->MasterFinishFakeAnim = false;
        return LoadNextScene();
    }
    if (!_isBeingPaused) return;
    bool mayLoad = CanLoadNextScene();
    // A result screen leads out of the run by itself.
    if (!mayLoad && !ScreenControl::DefeatOrVictory && !IsAskedAlone()) return;
    _isBeingPaused = false;
    if (mayLoad)
        LoadNextScene();
    else if (!ScreenControl::DefeatOrVictory)
        StartRoutine(WaitForAnswer());
}

void FadePanel::LoadNextScene() {
    if (TutorialRun::Present) return TutorialRun::Present->LoadTutorialScenes();
    // The hero may already be gone: a master client that leaves the room takes its own hero along.
    if (ScreenControl::DefeatOrVictory) return SceneControl::Instance->LoadMenuScene();
    bool isAlone = GameSettings::IsSinglePlayer(), isEvent = bool(GameSettings::CurrentEvent);
    bool mayRevive =
        isAlone || (isEvent && IsSignedIn() && GamesparksData::PlayerData.RemainingRevives > 0);
    if (Player::IsDown() && mayRevive) {
        StartRoutine(WaitForAnswer());
        return;
    }
    bool isLedByMaster = !isAlone && !isEvent;  // both go on together; only a downed player leaves
    if (isLedByMaster && !Player::IsDown()) return;
    if (SceneControl::IsLastLevel() || Player::IsDown())
        SceneControl::Instance->LoadMenuScene();
    else
        SceneControl::Instance->LoadScene();
}

// A hero who goes down on the way out gets the usual offer to revive, with the screen clear, and
// then moves on, unless a result screen ends the run. The same goes for any other question, say if
// a portal lifts him out just before he may choose a skill.
Routine FadePanel::WaitForAnswer() {
    SceneControl::Instance->StartFadeOutAnim();
    // The animator has no transition back from the fade that both clients share.
    if (GameSettings::IsSinglePlayer()) AnimatorComponent->Play("FadeIn");
    co_await Seconds(0.1f);  // that clip first ends any fade to black, even one that has just begun
    while ((Player::IsDown() || IsAskedAlone()) && !ScreenControl::DefeatOrVictory)
        co_await NextFrame();
    if (!ScreenControl::DefeatOrVictory) SceneControl::Instance->StartFadeInAnim();
}

static void TellCoordinator(const char* call, RpcTarget target) {
    GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    if (coordinator) PhotonNetworkExtension::RPC(call, target, {}, coordinator->photonView);
}

void FadePanel::PauseFadeInMultiplayer() {
    if (GameSettings::IsSinglePlayer()) return SceneControl::Instance->StartFadeOutAnim();
    if (std::exchange(_alreadyPaused, true)) return;
    AnimatorComponent->speed = 0;
    GameControl::IsHeld.Hold(this);  // unlike GamePause, not ended when "Fight" flashes
    TellCoordinator("SyncPauseLevelLoad", RpcTarget::Others);
    StartRoutine(HoldForPartner());
}

bool FadePanel::IsPartnerReady() {
    const SceneControl& sceneControl = *SceneControl::Instance;
    const GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    bool isChangingLevel = coordinator && coordinator->RpcForLoadLvlResived;
    return isChangingLevel ||
           (sceneControl.OtherPlayerSceneLoaded && sceneControl.OtherPlayerReceivesRPCForLoad);
}

Routine FadePanel::HoldForPartner() {
    while (PhotonNetworkExtension::PlayersInRoom() > 1 && !IsPartnerReady()) co_await NextFrame();
    GameControl::Instance->GamePause = GamePause::NO;
    GameControl::IsHeld.LetGo(this);
    AnimatorComponent->speed = _animatorSpeedHolder;
    SceneControl& sceneControl = *SceneControl::Instance;
    sceneControl.OtherPlayerSceneLoaded = sceneControl.OtherPlayerReceivesRPCForLoad = false;
    _alreadyPaused = false;
}

void FadePanel::FadeFakeOutEvent() {
    SceneControl::Instance->FalseFadeOutAnimations();
    _isDarkForBoth = true;
    if (PhotonNetworkExtension::IsMasterClient() || _sendRPCTimer > 0) {
        SceneControl::Instance->MasterFinishFakeAnim = true;
        return;
    }
    TellCoordinator("SyncFakeFadeAnimFinish", RpcTarget::MasterClient);
    _sendRPCTimer = 1;
}

void FadePanel::EnablePlayerFlash() {
    PlayerFlash::Enabled = true;
}

void FadePanel::EnablePlayButton() {
    SceneObject* play = Scenes::Find("PlayButton");
    if (Button* button = play ? play->Get<Button>() : nullptr) button->isInteractable = true;
}
