// The daily gifts, in cycles of seven days. The popup opens by itself when a gift is ready, and any
// tap then takes it.
#pragma once

#include <vector>

#include "engine/Component.h"

class CustomScreen;
class Label;
class NewDailyGiftUI;

class NewDailyGiftScreenControl : public Component {
public:
    static inline Ref<NewDailyGiftScreenControl> Instance;
    bool IsDailyGiftShownAutomatically = false;

    void InitializeDailyGiftUI();          // updates the days from the player's profile
    static bool CheckForDailyGiftPopup();  // opens it if a gift is ready, once per launch
    void EnableCloseButton();              // as if the player had opened the popup

    void OnDailyGiftClick(int index);
    void OnDailyGiftClickAutomatically();        // a tap anywhere
    void PlayLastCollectedDailyGiftAnimation();  // called once the backend has granted it

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void ClaimOnAnyTap();
    void OnShown();
    void OnTapOutside();
    Routine UpdateTimerEverySecond();
    void UpdateTimer();  // also requests the next gift once it is due
    Routine Claim(int index);
    Routine CloseAfterDelay();

    std::vector<Ref<NewDailyGiftUI>> _dailyGiftUI;  // starting with day 1
    Ref<Label> _timerText;
    Ref<SceneObject> _closeButton;
    Ref<SceneObject> anywhere;  // catches all taps if the popup opened by itself

    Ref<CustomScreen> popup;
    bool isClaiming = false, comesFromRun = false;

    static inline bool _dailyGiftPopupStarted = false;  // it has been opened since launch
};
