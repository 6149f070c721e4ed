// The gifts for coming back each day.
#pragma once

#include "engine/Component.h"

class NewDailyGiftScreenControl : public Component {
public:
    static inline Ref<NewDailyGiftScreenControl> Instance;
    bool IsDailyGiftShownAutomatically = false;
    void InitializeDailyGiftUI() {}
    void InitializeTimer() {}
    void EnableCloseButton() {}
    void PlayLastCollectedDailyGiftAnimation() {}
    Routine CheckForDailyGiftPopup() { co_return; }  // opens when a gift waits
};
