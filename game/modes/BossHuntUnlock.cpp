#include "game/modes/BossHuntUnlock.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/animation/Animator.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/modes/BossHuntButton.h"

DESCRIBE(BossHuntUnlock, Component, _disabledButton, _animator, Flash, DisableFlash)
STARTS_OVER(BossHuntUnlock, IsUnlocked)

static constexpr const char* FlashShown = "BossHuntUnlocked";

// The backend adds this entry when the first chapter is beaten.
static bool HasBeatenChapter() {
    return std::ranges::any_of(GamesparksData::PlayerData.LevelProgress, [](const auto& best) {
        return best.ChapterIndex == 102 && best.Level >= 16;
    });
}

void BossHuntUnlock::OnFirstFrame() {
    _disabledButton->SetActive(!IsUnlocked);
}

void BossHuntUnlock::OnFrame() {
    if (IsUnlocked || !IsSignedIn() || !HasBeatenChapter()) return;
    IsUnlocked = true;
    _disabledButton->SetActive(false);
    object->Get<BossHuntButton>()->InitializeButton();
    if (!Preferences::Has(FlashShown)) StartRoutine(FadeFlash());
}

Routine BossHuntUnlock::FadeFlash() {
    Preferences::SetInt(FlashShown, 1);
    Flash->SetActive(true);
    _animator->SetBool("Flash", true);
    co_await Seconds(10);
    _animator->SetBool("Hide", true);
}

void BossHuntUnlock::DisableFlash() {
    Flash->SetActive(false);
}
