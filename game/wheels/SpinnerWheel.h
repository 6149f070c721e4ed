// The wheel that stands in some levels and gives both players a reward.
#pragma once

#include "engine/Component.h"

class SpinnerWheelRightShower : public Component {
public:
    // Shows this field as the result. From the partner it may be any number.
    void SetNecessaryVariables(int) {}
    void SpinTheWhell() {}
};

class SpinnerWheelScreen : public Component {
public:
    bool IfOtherPlayerFinish = false, DisableTimerText = false;
};

class SpinnerWheel : public Component {
public:
    bool ISendRPC = false;  // this client has told the result
    Ref<SpinnerWheelRightShower> SpinnerWheelScreenGO;

    void ShowSpinningWheel() {}
};
