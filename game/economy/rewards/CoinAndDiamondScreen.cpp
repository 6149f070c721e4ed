#include "game/economy/rewards/CoinAndDiamondScreen.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Routines.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/menu/TopBarUiNew.h"
#include "game/services/LocalizationController.h"
#include "game/services/Utility.h"

DESCRIBE(CoinAndDiamondScreen, Component, _anim, _screenObject, _iconImage, _iconBackgroundImage,
         _nameText, _countText, cardNumber, _screenUI, fireworks, _closeTrigger,
         _flipAnimationObjects, _flipAnimationSpeed, _flashMat)
DESCRIBE_MORE(CoinAndDiamondScreen, CloseScreen, ResetScreen, AnimationCall_OnCloseScreen)
DESCRIBE(RewardFlashFlareAnimExtention, Component, _BackgroundHighlight, _Duration,
         AnimationEvent_FadeInBackgroundHighligh)

void CoinAndDiamondScreen::ShowReward(const SpriteName& icon, const std::string& name, int count,
                                      const SpriteName& backgroundSprite) {
    if (Instance) Instance->Open(icon, name, Text("x", count), backgroundSprite, false);
}

void CoinAndDiamondScreen::Open(const SpriteName& iconSprite, const std::string& name,
                                const std::string& count, const SpriteName& background,
                                bool descriptionUpperCase) {
    Open(std::vector{FlipRewards{iconSprite, background, name, count, descriptionUpperCase}});
}

void CoinAndDiamondScreen::Open(const std::vector<FlipRewards>& flipRewards) {
    if (_closeTrigger->IsActive()) {
        std::ranges::copy(flipRewards, std::back_inserter(_flipRewards));
        return UpdateCardCounter();
    }
    EndFlip();
    if (!_flipFireworks) _flipFireworks = Create(fireworks);
    _flipRewards = flipRewards;
    flipCount = 0;
    AnimationCall_Flip();

    _anim->speed = 1;
    _anim->ResetTrigger("Close");
    _anim->SetTrigger(_screenObject->IsActive() ? "Open" : "OpenScreen");
    _screenUI->opacity = 0;  // so that the tap that opened the screen can't close it too
    _closeTrigger->SetActive(true);
    _screenObject->SetActive(true);
    Sound::Play("CollectReward");
}

void CoinAndDiamondScreen::AnimationCall_Flip() {
    const FlipRewards& card = _flipRewards[flipCount++];
    _iconImage->sprite = card.Sprite;
    _iconBackgroundImage->sprite = card.BackgroundSprite;
    _iconBackgroundImage->SetEnabled(bool(card.BackgroundSprite));
    _nameText->SetText(card.Name);
    _countText->SetText(card.ToUpper ? LocalizationController::ToUpper(card.Description)
                                     : card.Description);
    bool isSentence = card.Description.size() > 9;  // otherwise an amount, in larger print
    _countText->SetFontSize(isSentence ? 48 : 92, 34);
    UpdateCardCounter();
    _flipFireworks->Clear();
    _flipFireworks->Play();
}

void CoinAndDiamondScreen::UpdateCardCounter() {
    bool isAlone = _flipRewards.size() == 1;
    cardNumber->SetText(isAlone ? "" : Text(flipCount, "/", _flipRewards.size()));
}

void CoinAndDiamondScreen::CloseScreen() {
    if (blockImmediateSkipClick)
        CanvasMotion::Pop(*_iconBackgroundImage->object, 0.04f);
    else if (_screenUI->opacity <= 0.9f)
        SkipAnim();
    else if (Routines::IsRunning(_flipAnimationCoroutine))
        _flipAnimationCoroutineSkip = true;
    else if (flipCount < _flipRewards.size())
        _flipAnimationCoroutine = StartRoutine(Flip());
    else {
        _anim->speed = 1;
        _anim->SetTrigger("Close");
        _closeTrigger->SetActive(false);
        SendItemsAway();
    }
}

// Only items have a background. The others are currencies, which fly up by themselves once the top
// bar notices the gain.
void CoinAndDiamondScreen::SendItemsAway() {
    if (!TopBarUiNew::Instance) return;
    for (const FlipRewards& card : _flipRewards)
        if (card.BackgroundSprite)
            TopBarUiNew::Instance->SendToEquipment(*_iconImage->object, card.Sprite);
}

void CoinAndDiamondScreen::SkipAnim() {
    _anim->speed = 100;
    blockImmediateSkipClick = true;
    Utility::Delay([this] { blockImmediateSkipClick = false; }, 1, this);
}

Routine CoinAndDiamondScreen::Flip() {
    for (float progress = 0; progress < 1;) {
        bool wasFirstHalf = progress < 0.5f;
        progress += _flipAnimationCoroutineSkip ? 1 : FrameTime() * _flipAnimationSpeed / 2;
        if (wasFirstHalf && progress >= 0.5f) {
            AnimationCall_Flip();
            Sound::Play("Heal");
        }
        Turn(std::min(progress, 1.0f));
        co_await NextFrame();
    }
    EndFlip();
}

// Past the halfway point the card is mirrored, so that the next one reads correctly.
void CoinAndDiamondScreen::Turn(float progress) {
    for (auto& side : _flipAnimationObjects) {
        side->SetLocalRotation(Quaternion::Euler(0, progress * 180, 0));
        side->SetLocalScale({progress < 0.5f ? 1.0f : -1.0f, 1, 1});
    }
    _flashMat->color.a = 1 - std::abs(1 - progress * 2);
}

void CoinAndDiamondScreen::EndFlip() {
    StopRoutine(_flipAnimationCoroutine);
    _flipAnimationCoroutineSkip = false;
    Turn(0);
}

void CoinAndDiamondScreen::ResetScreen() {
    _anim->SetTrigger("Hide");
}

void CoinAndDiamondScreen::AnimationCall_OnCloseScreen() {
    _screenObject->SetActive(false);
    _flipFireworks->object->Destroy();
}

void RewardFlashFlareAnimExtention::OnEnable() {
    _BackgroundHighlight->opacity = 0;  // the previous card left it lit
}

void RewardFlashFlareAnimExtention::AnimationEvent_FadeInBackgroundHighligh() {
    StopAllRoutines();
    StartRoutine(FadeIn());
}

Routine RewardFlashFlareAnimExtention::FadeIn() {
    for (float progress = 0; _Duration > 0 && progress < 1; progress += FrameTime() / _Duration) {
        _BackgroundHighlight->opacity = progress;
        co_await NextFrame();
    }
    _BackgroundHighlight->opacity = 1;
}
