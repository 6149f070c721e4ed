#include "game/onboarding/TutorialGuides.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/rendering/Sprite.h"
#include "game/combat/Player.h"
#include "game/onboarding/TutorialManager.h"
#include "game/onboarding/TutorialResources.h"
#include "game/stage/GameControl.h"

DESCRIBE(TutoriaIsEnemyKilled, Component)
DESCRIBE(FingerDescription, Component)
DESCRIBE(TutorialPauseButtonHide, Component)
DESCRIBE(TutorialPathLevel02, Component, TutorialCircle, animator, CheckForDistance)
DESCRIBE(TutorialPathLevelEnd, Component, arrows, animator)

Routine TutoriaIsEnemyKilled::WaitForFirst() {
    size_t enemies = Scenes::FindAllByTag("Enemy").size();
    co_await Seconds(2);
    while (enemies > 0 && Scenes::FindAllByTag("Enemy").size() >= enemies) co_await NextFrame();
    if (auto* screen = Scenes::FindFirst<TutorialResources>()) {
        for (auto& group :
             {screen->ExpBarCanvasGroup, screen->InfoStageTextCanvasGroup, screen->CoinCanvasGroup})
            group->opacity = 1;
        screen->GlowExpBar->SetActive(true);
        screen->GlowCoin->SetActive(true);
    }
    object->Destroy();
}

void FingerDescription::OnFirstFrame() {
    auto* screen = Scenes::FindFirst<TutorialResources>();
    if (!screen || !TutorialManager::Instance || TutorialManager::Instance->PauseGateAtBeginning)
        return;
    screen->JoystickInfoDescription->opacity = 1;
    if (Scenes::ActiveName() != "TutorialLevel_02") return;
    screen->GlowFingerDescription->SetEnabled(false);
    screen->HolderAnimator->SetTrigger("Tutorial_Level_02");
}

void FingerDescription::OnFrame() {
    const Touch* finger = Input::Pointer();
    bool isTouched = finger && finger->isNew && !finger->isOver;  // a quick tap may have opened it
    if (!isTouched && Input::Steering() == Vector2()) return;
    if (auto* screen = Scenes::FindFirst<TutorialResources>())
        screen->JoystickInfoDescription->opacity = 0;
}

void TutorialPauseButtonHide::OnEnable() {
    Scenes::loaded.Add(this, &TutorialPauseButtonHide::OnSceneLoaded);
}
void TutorialPauseButtonHide::OnDisable() {
    Scenes::loaded.Remove(this, &TutorialPauseButtonHide::OnSceneLoaded);
}

void TutorialPauseButtonHide::OnSceneLoaded(const std::string& scene) {
    ShowImages(scene != "TutorialLevel_01" && scene != "TutorialLevel_02");
}

void TutorialPauseButtonHide::OnFrame() {
    if (isHidden && Scenes::ActiveName() == "TutorialLevel_02" && GameControl::Instance &&
        GameControl::Instance->EndStageFlag)
        ShowImages(true);
}

// Without its images the button takes no touches, and so its key does nothing either.
void TutorialPauseButtonHide::ShowImages(bool areShown) {
    isHidden = !areShown;
    for (Image* image : object->GetAllInChildren<Image>(true)) image->SetEnabled(areShown);
}

void TutorialPathLevel02::CheckForDistance() {
    if (!animator->IsEnabled() || !Player::Instance) return;
    Vector3 hero = Player::Instance->object->Position(), ring = TutorialCircle->object->Position();
    if (Distance(hero, ring) > 0.5f && hero.z - ring.z <= 0.5f) return;
    animator->SetEnabled(false);
    isFading = true;
}

void TutorialPathLevel02::OnFrame() {
    if (!isFading) return;
    float& alpha = TutorialCircle->color.a;
    alpha = Lerp(alpha, 0, FrameTime() * 5);
    if (alpha > 0.1f) return;
    alpha = 0;
    isFading = false;
}

void TutorialPathLevelEnd::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || !stage->EnemyParametersAssignedFlag || !stage->EnemyDictionary.IsEmpty()) return;
    if (auto* ring = Scenes::FindFirst<TutorialPathLevel02>()) ring->object->SetActive(false);
    for (auto& arrow : arrows) arrow->SetActive(true);
    animator->SetEnabled(true);
    SetEnabled(false);
}
