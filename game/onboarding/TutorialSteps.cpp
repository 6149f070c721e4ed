#include "game/onboarding/TutorialSteps.h"

#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/Heart.h"
#include "game/onboarding/TutorialManager.h"
#include "game/onboarding/TutorialResources.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/stage/StagePause.h"

DESCRIBE_ENUM(TutorialShowPopUpInfo::CloseWay, Time, EnemyDefeat, Distance, Nothing)
DESCRIBE_ENUM(TutorialShowPopUpInfo::HoSpeaksInTutorial, Nobady, Mentor, Player)
DESCRIBE(TutorialShowPopUpInfo, Tutorial, WayToClose, DistanceToCross, TimeToShow, ShowExpBar,
         HideExpBar, WaitForClick, InstantClose, HoSpeaks, ShowHideTapToClose, LocalizationKey)
DESCRIBE(TutorialBlackPanelDown, Tutorial, NeedTrigger)
DESCRIBE(TutorialBlackPanelUp, Tutorial)
DESCRIBE(TutorialHideGameHUDObjects, Tutorial, KeepsCoins)
DESCRIBE(TutorialEnemyKilled, Tutorial, WaitsForAll, WaitsForHearts)
DESCRIBE(TutorialMentorWait, Tutorial, WaitTime, SkipWithClick, DontWaitForSkillInfo)
DESCRIBE(TutorialPause, Tutorial, IsPaused)
DESCRIBE(TutorialWaitForSpinnerWheel, Tutorial)

static TutorialResources* Screen() {
    return Scenes::FindFirst<TutorialResources>();
}

static void ShowTopOfHUD(TutorialResources& screen, bool isShown) {
    screen.ExpBarCanvasGroup->opacity = screen.InfoStageTextCanvasGroup->opacity = isShown;
}

// ---- The speech bubble ----

void TutorialShowPopUpInfo::OnFirstFrame() {
    if (Player::Instance) start = Player::Instance->object->Position();
}

void TutorialShowPopUpInfo::DoTutorial() {
    screen = Screen();
    if (!screen || (WayToClose == CloseWay::Distance && IsTimeToClose())) return FinishStep();
    if (ShowExpBar || HideExpBar) ShowTopOfHUD(*screen, ShowExpBar);
    screen->ExpBarArrow->SetActive(ShowExpBar);
    ShowSpeaker();
    enemy = Player::Instance ? Player::Instance->ClossestEnemy : nullptr;
    if (ShowHideTapToClose) screen->TapToCloseText->SetActive(true);
    Sound::Play("Text_Bubble");
    screen->InfoTextAnim->SetTrigger("ShowTrigger");
    screen->TutorialDescriptionCanvasGroup->opacity = 1;
    screen->TextComponent->SetText(LocalizationController::GetSingleText(LocalizationKey));
    isOn = mayClose = true;
}

void TutorialShowPopUpInfo::ShowSpeaker() {
    bool isDerov = TutorialManager::Instance->IsDerov();
    auto setPortrait = [](CanvasGroup& portrait, bool showsDerov) {
        portrait.object->Get<Image>()->texture = showsDerov ? "PortraitDerov" : "PortraitZid";
    };
    setPortrait(*screen->MentorImage, isDerov);
    setPortrait(*screen->FakeCoopImage, !isDerov);
    screen->MentorImage->opacity = HoSpeaks == HoSpeaksInTutorial::Player;
    screen->FakeCoopImage->opacity = HoSpeaks == HoSpeaksInTutorial::Mentor;
}

void TutorialShowPopUpInfo::OnFrame() {
    if (!isOn || !TutorialManager::Instance) return;
    if (std::exchange(TutorialManager::Instance->InfoTextReadyToScaleDown, false)) return End();
    if (!mayClose) return;
    if (ScreenControl::Instance->HasOpenQuestion()) return Close();  // a question covers the bubble
    if (IsStagePaused()) return;
    secondsShown += FrameTime();
    if (InstantClose && Input::IsTapped()) HandleTap();
    isTapped = isTapped || !WaitForClick || Input::IsTapped();
    if (isTapped && mayClose && IsTimeToClose()) Close();
}

// The first tap shows the whole bubble at once, and the next one closes it.
void TutorialShowPopUpInfo::HandleTap() {
    constexpr float half = 0.1f, whole = 0.2f;
    if (isFullyShown || secondsShown >= whole) return Close();
    if (secondsShown < half) return;
    screen->InfoTextAnim->SetTrigger("ShowFull");
    isFullyShown = true;
}

bool TutorialShowPopUpInfo::IsTimeToClose() {
    switch (WayToClose) {
        case CloseWay::Time:
            return (TimeToShow -= FrameTime()) <= 0;
        case CloseWay::EnemyDefeat:
            return !enemy;
        case CloseWay::Distance:
            return Player::Instance &&
                   Distance(Player::Instance->object->Position(), start) >= DistanceToCross;
        case CloseWay::Nothing:
            break;
    }
    return false;
}

// An animation event reports when the bubble has shrunk.
void TutorialShowPopUpInfo::Close() {
    screen->InfoTextAnim->SetTrigger("ScaleDown");
    mayClose = false;
}

void TutorialShowPopUpInfo::End() {
    screen->InfoTextAnim->SetTrigger("HideTrigger");
    screen->TutorialDescriptionCanvasGroup->opacity = 0;
    screen->ExpBarArrow->SetActive(false);
    screen->TapToCloseText->SetActive(false);
    FinishStep();
}

void InfoTextHide::DisableInfoText() {
    if (TutorialManager::Instance) TutorialManager::Instance->InfoTextReadyToScaleDown = true;
}
DESCRIBE(InfoTextHide, Component, DisableInfoText)

// ---- HUD and joystick ----

DESCRIBE(TutorialResources, Component, TutorialDescriptionCanvasGroup, MentorImage, FakeCoopImage,
         InfoTextAnim, TextComponent, TapToCloseText, GameHUDAnim, BlackPanelAnimator,
         ExpBarCanvasGroup, InfoStageTextCanvasGroup, CoinCanvasGroup, GlowExpBar, GlowCoin,
         ExpBarArrow, JoystickInfoDescription, HolderAnimator, GlowFingerDescription)

void TutorialResources::ResetForRoom() {
    for (const char* trigger : {"ShowTrigger", "ShowFull", "ScaleDown", "HideTrigger"})
        InfoTextAnim->ResetTrigger(trigger);
    InfoTextAnim->Play("Hidden");
    TutorialDescriptionCanvasGroup->opacity = 0;
    GlowExpBar->SetActive(false);
    GlowCoin->SetActive(false);
    ExpBarArrow->SetActive(false);
    BlackPanelAnimator->Play("Away");
    GameHUDAnim->Play("Shown");
    ShowJoystick(true);
}

void ShowJoystick(bool isShown) {
    if (Joystick* stick = Scenes::FindFirst<Joystick>(true)) stick->object->SetActive(isShown);
}

void TutorialBlackPanelDown::OnFrame() {
    if (!isOn || IsStagePaused()) return;
    bool& isTriggered = TutorialManager::Instance->IsTriggered;
    if (NeedTrigger && !isTriggered) return;
    if (!std::exchange(hasBegun, true)) {
        Screen()->BlackPanelAnimator->SetTrigger("ScaleDown");
        Screen()->GameHUDAnim->SetTrigger("GameHUDFadeOut");
    }
    if ((remaining -= FrameTime()) > 0) return;
    if (NeedTrigger) isTriggered = false;
    FinishStep();
}

void TutorialBlackPanelUp::DoTutorial() {
    Screen()->BlackPanelAnimator->SetTrigger("ScaleUp");
    Screen()->GameHUDAnim->SetTrigger("GameHUDFadeIn");
    FinishStep();
}

void TutorialHideGameHUDObjects::OnFirstFrame() {
    TutorialResources* screen = Screen();
    if (!screen) return;
    ShowTopOfHUD(*screen, false);
    screen->CoinCanvasGroup->opacity = KeepsCoins;
}

void TutorialPause::OnFrame() {
    if (!isOn) return;
    ShowJoystick(!IsPaused);
    if (IsPaused && Player::Instance) Player::Instance->Animator->SetBool("Run", false);
    FinishStep();
}

// ---- Waiting ----

void TutorialEnemyKilled::OnFirstFrame() {
    for (SceneObject* enemy : Scenes::FindAllByTag("Enemy")) enemies.push_back(enemy);
}

void TutorialEnemyKilled::OnFrame() {
    if (isOn && !IsStagePaused() && IsDone()) FinishStep();
}

bool TutorialEnemyKilled::IsDone() const {
    auto remaining = std::ranges::count_if(enemies, [](auto& enemy) { return bool(enemy); });
    // The hearts fly to the hero before the enemy that dropped them disappears.
    if (WaitsForHearts) return remaining == 0 || Scenes::FindFirst<Heart>();
    return WaitsForAll ? remaining == 0 : remaining < ptrdiff_t(enemies.size());
}

void TutorialMentorWait::OnFrame() {
    if (!isOn || IsStagePaused()) return;
    WaitTime -= FrameTime();
    bool isSkipped =
        (SkipWithClick && Input::IsTapped()) ||
        (DontWaitForSkillInfo && std::exchange(TutorialManager::Instance->IsRewardHeal, false));
    if (WaitTime > 0 && !isSkipped) return;
    FinishStep();
}

void TutorialWaitForSpinnerWheel::OnFrame() {
    if (!isOn || !std::exchange(TutorialManager::Instance->SpinnerWheelDone, false)) return;
    FinishStep();
}
