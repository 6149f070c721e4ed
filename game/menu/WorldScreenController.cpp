#include "game/menu/WorldScreenController.h"

#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/ScreenScroll.h"
#include "game/onboarding/MenuTutorialEventController.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/platform/AdLimits.h"

DESCRIBE(WorldScreenController, Component, DailyQuestButton, DailyQuestDesableButton, PlayButton,
         PlayButtonWithoutPrepareForBattle, AdSpinnerWheelButton, AdSpinnerWheelDesableButton,
         ChallengeButton, ChallengeDesableButton, DailyQuestPlaytrought,
         PrepareForBattlePlaytrought, AdSpinnerWheelPlaytrought, ChalengesPlaytrought,
         EffectGoForDailyQuest, EffectGoForAdSpinner, EffectGoForChallengeButton)
DESCRIBE_MORE(WorldScreenController, AdGemsButtonAnimator, AdGemRayImage, AdGemGlimmerEffect,
              AdWheelRayImage, AdWheelGlimmerEffect, _anim, PlaySound,
              SetUpTutNotificationForDailyGift)
DESCRIBE(WorldScreenTestButton, Component, DailyShopButton, DailyGiftButton, AdGemsButton,
         UnlockButtons)

static constexpr float RevealDelay = 0.55f;

void WorldScreenController::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
}

std::vector<WorldScreenController::Feature> WorldScreenController::Features() const {
    return {
        {DailyQuestPlaytrought, DailyQuestButton, DailyQuestDesableButton, EffectGoForDailyQuest,
         "DailyQuestAnim"},
        {PrepareForBattlePlaytrought, PlayButton, PlayButtonWithoutPrepareForBattle, {}, nullptr},
        {AdSpinnerWheelPlaytrought, AdSpinnerWheelButton, AdSpinnerWheelDesableButton,
         EffectGoForAdSpinner, "AddSpinnerAnim"},
        {ChalengesPlaytrought, ChallengeButton, ChallengeDesableButton, EffectGoForChallengeButton,
         "ChallengeButtonAnim"}};
}

void WorldScreenController::Open(const Feature& feature) {
    if (!feature.button) return;
    feature.button->SetActive(true);
    feature.placeholder->SetActive(false);
}

void WorldScreenController::UnlockAll() {
    for (const Feature& feature : Features()) Open(feature);
}

void WorldScreenController::OnFirstFrame() {
    _animPlayed = Preferences::GetInt("AnimPlayed") != 0;
    for (const Feature& feature : Features()) {
        if (feature.button) feature.button->SetActive(false);
        feature.placeholder->SetActive(true);
    }
    if (!IsSignedIn()) return;
    if (Preferences::GetInt("FINISH_TUTORIAL_ALL") == 1) return UnlockAll();
    for (const Feature& feature : Features()) {
        if (!feature.button || GamesparksData::PlayerData.Level < feature.level) continue;
        bool isNew = feature.revealed && Preferences::GetInt(feature.revealed) == 0;
        isNew ? void(StartRoutine(Reveal(feature))) : Open(feature);
    }
}

Routine WorldScreenController::Reveal(Feature feature) {
    co_await Seconds(RevealDelay);
    Preferences::SetInt(feature.revealed, 1);
    if (feature.effect) feature.effect->SetActive(true);
    Open(feature);
    CanvasMotion::Grow(*feature.button);
}

void WorldScreenController::OnFrame() {
    if (IsSignedIn()) ShowVideosLeft();
    SceneObject* page =
        ScreenScroll::Instance ? ScreenScroll::Instance->GetCurrentlyActiveScreen() : nullptr;
    if (_animPlayed || !page || page->name != "WorldScreen" ||
        MenuTutorialEventController::GetTutorialStatus("TopSpinnerChalengeButtons") == 0)
        return;
    _animPlayed = true;
    Preferences::SetInt("AnimPlayed", 1);
    StartRoutine(PlayOpening());
}

void WorldScreenController::ShowVideosLeft() {
    bool hasGems = DiamondMenuAdLimit.GetRemainingAds() > 0;
    bool hasSpins = MenuSpinningWheelAdLimit.GetRemainingAds() > 0;
    if (AdGemsButtonAnimator) AdGemsButtonAnimator->SetEnabled(hasGems);
    for (auto& glow : {AdGemRayImage, AdGemGlimmerEffect})
        if (glow) glow->SetActive(hasGems);
    for (auto& glow : {AdWheelRayImage, AdWheelGlimmerEffect})
        if (glow) glow->SetActive(hasSpins);
}

Routine WorldScreenController::PlayOpening() {
    _anim->SetTrigger("Scale");
    co_await Seconds(RevealDelay);
    _anim->SetTrigger("Play");
}

void WorldScreenController::PlaySound() {
    Sound::Play("EquipItem");
}

void WorldScreenController::SetUpTutNotificationForDailyGift() {
    MenuTutorialEventController::UnlockInstruction("WaitforAnimOfButtons");
    if (MenuTutorialManagerFreedom::Instance)
        MenuTutorialManagerFreedom::Instance->UnlockScreen("TopSpinnerChalengeButtons", true);
}

void WorldScreenTestButton::UnlockButtons() {
    WorldScreenController::Instance->UnlockAll();
    for (auto& button : {DailyShopButton, DailyGiftButton, AdGemsButton})
        if (button) button->SetActive(true);
}
