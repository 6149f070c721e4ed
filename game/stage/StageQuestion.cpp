#include "game/stage/StageQuestion.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Joystick.h"
#include "game/combat/PlayerFlash.h"
#include "game/services/ScreenControl.h"
#include "game/stage/GameControl.h"

DESCRIBE(StageQuestion, Component, stopsTime)

void StageQuestion::OnCreate() {
    screen = object->Get<CustomScreen>();
    screen->shown.Add(this, &StageQuestion::OnShown);
}

void StageQuestion::OnShown() {
    isAsked = true;
    if (auto& joystick = GameControl::Instance->Joystick) joystick->Center();
    KeepPaused();
}

void StageQuestion::KeepPaused() {
    PlayerFlash::Enabled = false;  // the end of a room's fade switches it on again
    if (stopsTime)
        StopTime(true);
    else if (GameControl::Instance)
        GameControl::Instance->GamePause = GamePause::YES;
}

void StageQuestion::StopTime(bool isStopped) {
    if (std::exchange(isTimeStopped, isStopped) != isStopped) SetTimeScale(isStopped ? 0 : 1);
}

bool StageQuestion::Answer() {
    if (!std::exchange(isAsked, false)) return false;
    StopTime(false);
    if (!screen->IsOpen()) return true;  // the screen that replaced it decides what happens next
    GameControl::Instance->GamePause = GamePause::NO;
    PlayerFlash::Enabled = true;
    screen->Hide();
    ScreenControl::Instance->OnlyShowScreen("GameHUD");
    return true;
}

void StageQuestion::OnFrame() {
    if (!isAsked) return;
    if (screen->IsOpen()) return KeepPaused();  // entering the next room would resume the stage
    StopTime(false);
    if (ScreenControl::Instance->HasOpenQuestion())
        isWaiting = true;
    else if (std::exchange(isWaiting, false))
        ScreenControl::Instance->ShowScreen(std::string(object->name));
    else
        isAsked = false;  // something else has closed it
}

void StageQuestion::OnDisable() {
    StopTime(false);
}
