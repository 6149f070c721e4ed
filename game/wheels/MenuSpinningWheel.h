// The lucky wheel of the menu.
#pragma once

#include "engine/Component.h"

class MenuSpinningWheel : public Component {
public:
    void SetUpRewardsList() {}  // and opens it
    void SpinTheWhell() {}
    void PrepareButtonForSpin() {}  // a video is over, or did not come
};
