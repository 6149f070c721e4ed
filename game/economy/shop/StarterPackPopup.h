// Offers once, for real money, what helps beginners.
#pragma once

#include "engine/Component.h"

class StarterPackPopup : public Component {
public:
    void Init() {}
    void OnXButtonClick() {}  // from now on the offer waits in the shop, for a while
};
