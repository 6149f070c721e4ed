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
    InternetConnectionCheck::OnAnswer.Add(this, &ConnectionGap::OnAnswer);
}

void ConnectionGap::OnAnswer() {
    if (!InternetConnectionCheck::HasInternet) return;
    if (!_previousHasInternetValue) ShowPauseScreen();
    RunReport::SendAgain();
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
    stage->GamePause = GamePause::YES;
}

void ConnectionGap::OnFrame() {
    _previousHasInternetValue = InternetConnectionCheck::HasInternet;
    if (_previousHasInternetValue) return GameControl::IsHeld.LetGo(this);
    GameControl::IsHeld.Hold(this);
    if (GameControl::Instance) LeaveSharedRun();  // also one that has just begun
}

void ConnectionGap::LeaveSharedRun() {
    if (GameSettings::IsSinglePlayer()) return;
    // Whoever has closed the result is on the way home already.
    if (SceneControl::Instance && !ScreenControl::DefeatOrVictory)
        SceneControl::Instance->StartFadeOutAnim();
    GameSettings::GameState = GameState::SinglePlayer;
    if (GameManagerForMultiplayer::Instance) GameManagerForMultiplayer::Instance->PartWays();
}
