#include "game/menu/StageSpinnerWheel.h"

#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/stage/GameSettings.h"

DESCRIBE(MenuSpinnerWheelControler, Component, MenuFadeAnimator, MenuFadeOut)
DESCRIBE(StageSpinnerWheel, Component)

void MenuSpinnerWheelControler::OnCreate() {
    if (!Instance) Instance = this;
}

// Shows its makers the flight that follows a won chapter.
void StageSpinnerWheel::OnFrame() {
    if (!Developer::KeyWentDown(Key::A)) return;
    GameSettings::AutoCameraMoveOnPlanetMap = true;
    DelayFadeInAnimOnMenu();
}

void StageSpinnerWheel::DelayFadeInAnimOnMenu() {
    Animator& fade = *MenuSpinnerWheelControler::Instance->MenuFadeAnimator;
    fade.object->SetActive(true);
    fade.SetBool("FadeInBool", true);
    StartRoutine(LoadMap());
}

Routine StageSpinnerWheel::LoadMap() {
    co_await Seconds(MenuSpinnerWheelControler::Instance->MenuFadeOut);
    Scenes::Load("NewMapScene");
}
