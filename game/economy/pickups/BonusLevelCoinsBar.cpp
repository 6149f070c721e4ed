#include "game/economy/pickups/BonusLevelCoinsBar.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(BonusLevelCoinsBar, Component, CoinsBarFill, ExperienceBar, TimerText)

void BonusLevelCoinsBar::OnCreate() {
    if (!Instance) Instance = this;
    BonusCanvasGroup = object->Get<CanvasGroup>();
    BonusCanvasGroup->Hide();
}

void BonusLevelCoinsBar::TurnOffBonusLevelCoinsBar() {
    BonusCanvasGroup->Hide();
}
