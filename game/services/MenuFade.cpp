#include "game/services/MenuFade.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(MenuFade, Component, black, FadeIn)

void MenuFade::OnCreate() {
    if (!Instance) Instance = this;
}

void MenuFade::SetDark(bool isDark) {
    black->blocksTouches = isDark;
    object->Get<Animator>()->SetBool("Fade", isDark);
}

void MenuFade::StartFadeIn() {
    SetDark(true);
}
void MenuFade::FadeBack() {
    SetDark(false);
}

bool MenuFade::IsDark() {
    return Instance && Instance->black->blocksTouches;
}

void MenuFade::FadeIn() {
    if (callback) callback();
}
