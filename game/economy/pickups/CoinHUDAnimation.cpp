#include "game/economy/pickups/CoinHUDAnimation.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/stage/GameControl.h"

DESCRIBE(CoinHUDAnimation, Component, _coinHudAnimator, _totalAnimationDuration)
DESCRIBE(CoinAndProgressSound, Component, OnEventCoinSound, OnEventProgressSound)

void CoinHUDAnimation::OnCreate() {
    if (!Instance) Instance = this;
}

void CoinHUDAnimation::Shake(int coins) {
    if (coins < 1) return;
    _coinsLeft += coins;
    if (!object->IsActive()) return Finish();
    constexpr float shortestStep = 0.05f;
    _timeLeft = _totalAnimationDuration;
    _coinGiveIntervalReset =
        std::clamp(_timeLeft / float(_coinsLeft), std::min(shortestStep, _timeLeft), _timeLeft);
    _coinGiveInterval = _coinGiveIntervalReset;
    _coinsToGive = RoundToInt(_coinGiveIntervalReset * float(_coinsLeft));
    if (_coinHudAnimator) _coinHudAnimator->SetBool("Shake", true);
}

void CoinHUDAnimation::OnFrame() {
    if (_coinsLeft == 0) return;
    _coinGiveInterval -= FrameTime();
    if (_coinGiveInterval <= 0) {
        _coinGiveInterval += _coinGiveIntervalReset;
        _timeLeft -= _coinGiveIntervalReset;
        Give(_coinsToGive);
    }
    if (_timeLeft <= 0 || _coinsLeft == 0) Finish();
}

void CoinHUDAnimation::Give(int coins) {
    coins = std::min(coins, _coinsLeft);
    _coinsLeft -= coins;
    if (GameControl::Instance) GameControl::Instance->CoinsCollected += coins;
}

void CoinHUDAnimation::Finish() {
    Give(_coinsLeft);
    if (_coinHudAnimator) _coinHudAnimator->SetBool("Shake", false);
}

void CoinAndProgressSound::OnEventCoinSound() {
    Sound::Play("TopBarCollectCoins");
}
void CoinAndProgressSound::OnEventProgressSound() {
    Sound::Play("TopBarProgressCollect");
}
