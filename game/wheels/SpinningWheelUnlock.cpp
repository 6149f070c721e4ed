#include "game/wheels/SpinningWheelUnlock.h"

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/Timer.h"

DESCRIBE(SpinningWheelUnlock, Component, _timerText, _disabledButton, _animator, _flash,
         DisableFlash)
STARTS_OVER(SpinningWheelUnlock, IsUnlocked)

static constexpr const char* FlashShown = "MenuSW";

void SpinningWheelUnlock::OnFirstFrame() {
    if (IsSignedIn()) StartRoutine(CountDown());
}
// The search for a partner hides the menu's pages, which ends their routines.
void SpinningWheelUnlock::OnEnable() {
    if (!HasStarted()) return;
    DisableFlash();
    OnFirstFrame();
}

std::string SpinningWheelUnlock::GetRemainingTime() {
    DateTime now = ExtensionMethods::GetClientTime();
    int64_t midnight = ExtensionMethods::UTCToTimestamp(ExtensionMethods::GetDateMidnight(now));
    int seconds = int((midnight - ExtensionMethods::UTCToTimestamp(now)) / 1000);
    return Timer(seconds).LargestUnits();
}

Routine SpinningWheelUnlock::CountDown() {
    while (ExtensionMethods::GetDaysPassedFromAccountCreation() < 1) {
        _timerText->SetText(GetRemainingTime());
        co_await Seconds(1);
    }
    IsUnlocked = true;
    _timerText->object->SetActive(false);
    _disabledButton->SetActive(false);
    if (Preferences::GetInt(FlashShown) == 0) co_await FlashOnce();
}

Routine SpinningWheelUnlock::FlashOnce() {
    Preferences::SetInt(FlashShown, 1);
    _flash->SetActive(true);
    _animator->SetBool("Flash", true);
    co_await Seconds(10);
    _animator->SetBool("Fade", true);
}

void SpinningWheelUnlock::DisableFlash() {
    _flash->SetActive(false);
}
