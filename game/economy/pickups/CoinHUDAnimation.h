// Counts up coins on the HUD, and adds them to the run's coins as it does so.
#pragma once

#include "engine/Component.h"

class Animator;

class CoinHUDAnimation : public Component {
public:
    static inline Ref<CoinHUDAnimation> Instance;
    void Shake(int coins);  // can be called while others are still being counted
    int CoinsLeft() const { return _coinsLeft; }
    void Finish();  // adds the remaining coins at once

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Finish(); }

private:
    void Give(int coins);

    Ref<Animator> _coinHudAnimator;
    float _totalAnimationDuration = 1;  // seconds

    int _coinsLeft = 0;  // still to be added
    int _coinsToGive = 0;
    float _timeLeft = 0;
    float _coinGiveInterval = 0, _coinGiveIntervalReset = 0;
};

// Sounds for the animations of coins and progress bars.
class CoinAndProgressSound : public Component {
public:
    void OnEventCoinSound();
    void OnEventProgressSound();
};
