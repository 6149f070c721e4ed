#include "game/stage/ConnectionGap.h"

#include "engine/Describe.h"
#include "game/GameSettings.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/PauseScreen.h"
#include "game/stage/RunReport.h"
#include "game/stage/SceneControl.h"

DESCRIBE(ConnectionGap, Component)

void ConnectionGap::OnCreate() {
    InternetConnectionCheck::OnConnectionChecked.Add(this, &ConnectionGap::OnConnectionChecked);
}

void ConnectionGap::OnConnectionChecked() {
    if (!InternetConnectionCheck::HasInternet) return;
    if (!_previousHasInternetValue) ShowPauseScreen();
    RunReport::ResendPending();
}

// Opens the pause screen over a fight, unless the player has another question to answer. Cleared
// levels and cinematics just continue.
void ConnectionGap::ShowPauseScreen() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || stage->EndStageFlag || !SceneControl::Instance || !ScreenControl::Instance ||
        !PauseScreen::Instance || ScreenControl::DefeatOrVictory || CinematicScene::Instance)
        return;
    if (!ScreenControl::Instance->HasOpenQuestion()) {
        ScreenControl::Instance->ShowScreen("PauseScreen");
        PauseScreen::Instance->Init();
    }
    stage->GamePause = GamePause::YES;
}

void ConnectionGap::OnFrame() {
    _previousHasInternetValue = InternetConnectionCheck::HasInternet;
    if (_previousHasInternetValue) return GameControl::IsHeld.LetGo(this);
    GameControl::IsHeld.Hold(this);
    if (GameControl::Instance) LeaveSharedRun();  // even one that has only just begun
}

void ConnectionGap::LeaveSharedRun() {
    if (GameSettings::IsSinglePlayer()) return;
    // Once the result is closed, the fade to the menu must go on.
    if (SceneControl::Instance && !ScreenControl::DefeatOrVictory)
        SceneControl::Instance->StartFadeOutAnim();
    GameSettings::GameState = GameState::SinglePlayer;
    if (GameManagerForMultiplayer::Instance) GameManagerForMultiplayer::Instance->PartWays();
}
