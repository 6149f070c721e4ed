#include "game/menu/WorldScreenController.h"

#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/ScreenLockTip.h"
#include "game/menu/ScreenScroll.h"
#include "game/onboarding/MenuTutorialManagerFreedom.h"
#include "game/platform/AdLimits.h"
#include "game/services/MenuTutorialEventController.h"
#include "game/services/PopupManager.h"
#include "game/wheels/SpinningWheelUnlock.h"

DESCRIBE(WorldScreenController, Component, DailyQuestButton, DailyQuestDesableButton, PlayButton,
         PlayButtonWithoutPrepareForBattle, AdSpinnerWheelButton, AdSpinnerWheelDesableButton,
         ChallengeButton, ChallengeDesableButton, DailyQuestPlaytrought,
         PrepareForBattlePlaytrought, AdSpinnerWheelPlaytrought, ChalengesPlaytrought,
         EffectGoForDailyQuest, EffectGoForAdSpinner, EffectGoForChallengeButton)
DESCRIBE_MORE(WorldScreenController, AdGemsButtonAnimator, AdGemRayImage, AdGemGlimmerEffect,
              AdWheelRayImage, AdWheelGlimmerEffect, _anim, PlaySound,
              SetUpTutNotificationForDailyGift)
DESCRIBE_MORE(WorldScreenController, DailyGiftButton, DailyGiftDesableButton, DailyShopButton,
              DailyShopDesableButton, AdGemsButton, AdGemsDesableButton, gemVideosLeft)
DESCRIBE(WorldScreenTestButton, Component, UnlockButtons)

static constexpr float RevealDelay = 0.55f;

void WorldScreenController::OnCreate() {
    if (Instance) return object->Destroy();
    Instance = this;
}

std::vector<WorldScreenController::Feature> WorldScreenController::Features() const {
    std::vector<Feature> features = {
        {"DailyGiftScreen", 0, DailyGiftButton, DailyGiftDesableButton},
        {"DailyShopPopup", 0, DailyShopButton, DailyShopDesableButton},
        {"AdGemsPopup", 0, AdGemsButton, AdGemsDesableButton},
        {"DailyQuestsPopup", DailyQuestPlaytrought, DailyQuestButton, DailyQuestDesableButton,
         "DailyQuestAnim", EffectGoForDailyQuest},
        {"PowerUpPopup", PrepareForBattlePlaytrought, PlayButton,
         PlayButtonWithoutPrepareForBattle},
        {"MenuSpinningWheel", AdSpinnerWheelPlaytrought, AdSpinnerWheelButton,
         AdSpinnerWheelDesableButton, "AddSpinnerAnim", EffectGoForAdSpinner},
        {"ChallengesPopup", ChalengesPlaytrought, ChallengeButton, ChallengeDesableButton,
         "ChallengeButtonAnim", EffectGoForChallengeButton}};
    std::erase_if(features, [](auto& each) { return !PopupManager::Instance->Has(each.popup); });
    return features;
}

void WorldScreenController::Open(const Feature& feature) {
    feature.button->SetActive(true);
    feature.placeholder->SetActive(false);
}

void WorldScreenController::UnlockAll() {
    for (const Feature& feature : Features()) Open(feature);
}

void WorldScreenController::OnFirstFrame() {
    _animPlayed = Preferences::GetInt("AnimPlayed") != 0;
    for (const Feature& feature : Features())
        if (auto* tip = feature.placeholder->Get<ScreenLockTip>()) tip->SetLevel(feature.level);
    if (!IsSignedIn()) return;
    if (Preferences::GetInt("FINISH_TUTORIAL_ALL") == 1) return UnlockAll();
    for (const Feature& feature : Features()) {
        if (GamesparksData::PlayerData.Level < feature.level) continue;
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
    gemVideosLeft->SetText(DiamondMenuAdLimit.RemainingText());
    bool hasGems = DiamondMenuAdLimit.GetRemainingAds() > 0;
    bool hasSpins =
        SpinningWheelUnlock::IsUnlocked && MenuSpinningWheelAdLimit.GetRemainingAds() > 0;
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
}
