#include "game/menu/CoinCount.h"

#include <cmath>

#include "engine/Clock.h"

static constexpr float CountingTime = 1, CountingStep = 0.05f;

void CoinCount::Add(int gain, int from) {
    if (!IsRunning()) shown = from;
    left += gain;
    perStep = int(std::nearbyint(CountingStep * float(left)));
    untilNextStep = CountingStep;
    timeLeft = CountingTime;
}

bool CoinCount::Advance() {
    untilNextStep -= FrameTime();
    if (!IsRunning() || untilNextStep > 0) return false;
    untilNextStep += CountingStep;
    timeLeft -= CountingStep;
    left -= perStep;
    shown += perStep;
    if (left < 1) timeLeft = 0;
    if (!IsRunning()) left = 0;
    return true;
}
