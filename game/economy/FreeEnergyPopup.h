// Gifts in the menu. There are none yet.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class FreeEnergyPopup : public Component {
public:
    void ShowPopup() {}
    void OnClaimButtonClick() {}
};

class NewDailyGiftScreenControl : public Component {
public:
    static inline Ref<NewDailyGiftScreenControl> Instance;
    bool IsDailyGiftShownAutomatically = false;
};
