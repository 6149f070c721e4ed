#include "game/skills/ExperienceLevelController.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Routines.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/XP.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/LevelUp.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/GameControl.h"
#include "game/stage/ModificatorManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/StagePause.h"

DESCRIBE(ExperienceLevelController, Component, FillImg, LevelText, LerpSpeed, _lerpSpeedCurve,
         shakeSpeed, shakeIntencity)

static constexpr float fillEnd = 0.8f;  // the point on the curve at which the bar is full

void ExperienceLevelController::CheckContent(ContentReport& report) const {
    report.Check(_lerpSpeedCurve.At(fillEnd) == 1, "_lerpSpeedCurve must reach 1 by 0.8");
    report.Check(LerpSpeed > 0 && shakeSpeed > 0, "LerpSpeed and shakeSpeed must be above 0");
}

void ExperienceLevelController::OnCreate() {
    if (!Instance) Instance = this;
}

void ExperienceLevelController::OnFirstFrame() {
    if (!GameControl::Instance || !Player::Instance) return;
    int levels = GameControl::Instance->GetXpToLevelUpCount();
    Show(Player::Instance->Stats()->Level < levels ? Progress() : float(levels));
}

void ExperienceLevelController::AddExperience(float xp, bool saveProgress) {
    Player* hero = Player::Instance.Get();
    if (!hero || hero->Stats()->Level > GameControl::Instance->GetXpToLevelUpCount()) return;
    if (saveProgress) Sound::Play("NextLevel");
    hero->XP += xp;
    ExecuteLevelUp();
    if (xp <= 0) return;
    StopRoutine(_fill);
    _fill = StartRoutine(FillBar());
}

void ExperienceLevelController::ExecuteLevelUp() {
    const GameControl& stage = *GameControl::Instance;
    int& level = Player::Instance->Stats()->Level;
    int before = level;
    while (level <= stage.GetXpToLevelUpCount() &&
           Player::Instance->XP >= float(stage.GetXPToLevelUp(level - 1))) {
        ++level;
        ++LevelUpCounter;
        ModificatorManager::ActivateGlowImage(Modificators::DoubleLevelUp);
    }
    if (level > before) ModificatorManager::ActivateGlowImage(Modificators::DoubleLevelUp);
}

float ExperienceLevelController::Progress() const {
    const GameControl& stage = *GameControl::Instance;
    int level = Player::Instance->Stats()->Level;
    if (level > stage.GetXpToLevelUpCount()) return float(stage.GetXpToLevelUpCount());
    int from = level > 1 ? stage.GetXPToLevelUp(level - 2) : 0,
        to = stage.GetXPToLevelUp(level - 1);
    if (to <= from) return float(level);
    return float(level - 1) + Clamp01((Player::Instance->XP - float(from)) / float(to - from));
}

void ExperienceLevelController::Show(float progress) {
    _shown = progress;
    bool isTop = progress >= float(GameControl::Instance->GetXpToLevelUpCount());
    FillImg->fill = isTop ? 1 : progress - std::floor(progress);
    LevelText->SetText(isTop ? "LV.MAX" : Text("LV.", int(progress) + 1));
}

Routine ExperienceLevelController::FillBar() {
    // Waits until all experience has reached the hero.
    do co_await NextFrame();
    while (Scenes::FindFirst<XP>());
    if (!Player::Instance) co_return;
    shakeActive = true;
    if (!Routines::IsRunning(_shake)) _shake = StartRoutine(Shake());
    float from = _shown;
    for (float passed = 0; passed < fillEnd;) {
        Show(Lerp(from, Progress(), _lerpSpeedCurve.At(passed)));
        if (!IsStagePaused()) passed += FrameTime() * LerpSpeed;
        co_await NextFrame();
        if (!Player::Instance) co_return;  // on leaving a shared run, the hero is removed first
    }
    Show(Progress());
    // The choice must neither replace an open screen nor open behind the fade to another room.
    while (IsStagePaused() || SceneControl::Instance->IsScreenDarkening()) co_await NextFrame();
    shakeActive = false;
    if (SyncLevelUp)
        LevelUpScreenInitialization();
    else
        ShowLevelUpScreen();
}

// Shakes the bar sideways, then up and down, until stopped.
Routine ExperienceLevelController::Shake() {
    SceneObject& bar = *LevelText->object->Parent();
    Vector3 home = bar.LocalPosition();
    while (shakeActive) {
        for (Vector3 axis : {Vector3::Right(), Vector3::Up()}) {
            for (float passed = 0; passed < 1; passed += FrameTime() * shakeSpeed) {
                bar.SetLocalPosition(home + axis * shakeIntencity * (2 * passed - 1));
                co_await NextFrame();
            }
        }
    }
    bar.SetLocalPosition(home);
}

int ExperienceLevelController::NextPendingLevel() const {
    return Player::Instance->Stats()->Level - std::max(LevelUpCounter - 1, 0);
}

void ExperienceLevelController::ShowLevelUpScreen() {
    NewLevelUpScreenRegular* choice = NewLevelUpScreenRegular::Instance.Get();
    LevelUp* older = LevelUp::Instance.Get();
    bool canOpen = choice ? !choice->IsScreenActive : older && !older->IsOpen();
    if (LevelUpCounter <= 0 || !canOpen || ScreenControl::DefeatOrVictory) return;
    Player::Instance->SetEnabled(true);
    if (!choice) EnumToSkillConverter::Instance->InitializeSkillToSelect();
    ScreenControl::Instance->ShowScreen("LevelUpScreen");
    if (choice) choice->InitializeScreen();
    GameControl::Instance->LevelUpWaveDelayTimer = 2.5f;
    Player::Instance->Stats()->IsInvincible = false;
    StopRoutine(_waitForHost);
    if (GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get()) {
        coordinator->RequestedLevelUpStatus = false;
        coordinator->StopHandshakeCoroutine();
    }
}

void ExperienceLevelController::LevelUpScreenInitialization() {
    GameManagerForMultiplayer* coordinator = GameManagerForMultiplayer::Instance.Get();
    if (GameSettings::IsSinglePlayer() || !coordinator) return ShowLevelUpScreen();
    if (LevelUpCounter <= 0) return;
    if (PhotonNetworkExtension::IsMasterClient()) return coordinator->StartLevelUpHandshake();
    StopRoutine(_waitForHost);
    _waitForHost = StartRoutine(WaitForHost());
}

// The host opens the choice for both players. If it leaves, this client has to do so, and a host
// without a level-up of its own has to be reminded.
Routine ExperienceLevelController::WaitForHost() {
    constexpr float reminderInterval = 2;  // seconds
    for (float waited = 0;
         !GameSettings::IsSinglePlayer() && !PhotonNetworkExtension::IsMasterClient();
         waited += FrameTime()) {
        if (waited >= reminderInterval) {
            GameManagerForMultiplayer::Instance->SendLevelUpStatus();
            waited = 0;
        }
        co_await NextFrame();
    }
    while (!GameManagerForMultiplayer::Instance->CanChooseAlone()) co_await NextFrame();
    LevelUpScreenInitialization();
}
