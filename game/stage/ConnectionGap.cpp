#include "game/stage/ConnectionGap.h"

#include "engine/Describe.h"
#include "game/GameSettings.h"
#include "game/backend/InternetConnectionErrorPopup.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/PauseScreen.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

DESCRIBE(ConnectionGap, Component)

using Overlay = InternetConnectionErrorPopup;

void ConnectionGap::OnCreate() {
    InternetConnectionCheck::OnAnswer.Add(this, &ConnectionGap::OnAnswer);
}

void ConnectionGap::OnAnswer(bool hadConnection) {
    if (InternetConnectionCheck::HasInternet) {
        if (!_previousHasInternetValue) ShowPauseScreen();
        RunReport::SendAgain();
    } else if (hadConnection && _previousHasInternetValue) {  // the gap begins
        GameControl* stage = GameControl::Instance.Get();
        _previousGamePauseState = stage ? stage->GamePause : GamePause::NO;
    }
}

// A fight waits there for the player, unless he has something to decide anyway. A level that is
// over just goes on, and so does a story.
void ConnectionGap::ShowPauseScreen() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || stage->EndStageFlag || !SceneControl::Instance || !ScreenControl::Instance ||
        !PauseScreen::Instance || ScreenControl::DefeatOrVictory || CinematicScene::Instance)
        return;
    if (!ScreenControl::Instance->IsPlayerAsked()) {
        ScreenControl::Instance->ShowScreen("PauseScreen");
        PauseScreen::Instance->Init();
    }
    _previousGamePauseState = GamePause::YES;
}

void ConnectionGap::OnFrame() {
    if (!InternetConnectionCheck::HasInternet && GameControl::Instance) {
        GamePause& pause = GameControl::Instance->GamePause;
        // What held the stage is over: a video goes on without a connection.
        if (pause == GamePause::NO) _previousGamePauseState = GamePause::NO;
        pause = GamePause::YES;
    }
    // A scene that came during the gap has an overlay of its own, still hidden.
    if (!InternetConnectionCheck::HasInternet && Overlay::Instance &&
        !Overlay::Instance->IsPopupActive())
        _previousHasInternetValue = true;
    if (_previousHasInternetValue == InternetConnectionCheck::HasInternet) return;
    if (GameControl::Instance) InternetConnectionCheck::HasInternet ? GoOn() : LeaveSharedRun();
    _previousHasInternetValue = InternetConnectionCheck::HasInternet;
}

void ConnectionGap::GoOn() {
    GameControl& stage = *GameControl::Instance;
    // Unless the player has answered a question in this very frame, and goes on already.
    if (stage.GamePause == GamePause::YES) stage.GamePause = _previousGamePauseState;
    if (GameSettings::IsSinglePlayer()) return;
    GameSettings::GameState = GameState::SinglePlayer;
    if (!stage.EnemyDictionary.IsEmpty() && stage.CheckAllEnemiesHP()) stage.ReinstantiateEnemies();
}

void ConnectionGap::LeaveSharedRun() {
    if (GameSettings::IsSinglePlayer()) return;
    if (SceneControl::Instance) SceneControl::Instance->StartFadeOutAnim();
    GameSettings::GameState = GameState::SinglePlayer;
    if (GameManagerForMultiplayer::Instance) GameManagerForMultiplayer::Instance->PartWays();
}
