// The gifts for coming back each day, seven in a row. The popup opens by itself when one waits, and
// then any tap takes it.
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

    void InitializeDailyGiftUI();          // the days, as the profile tells
    static bool CheckForDailyGiftPopup();  // opens when one waits, once
    void EnableCloseButton();              // as when the player opens it

    void OnDailyGiftClick(int index);
    void OnDailyGiftClickAutomatically();        // anywhere
    void PlayLastCollectedDailyGiftAnimation();  // the backend has given it

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void LetAnyTapTakeIt();
    void OnShown();
    void OnTapBeside();
    Routine Count();
    void UpdateTimer();  // and asks for the next gift, once it is due
    Routine Claim(int index);
    Routine Leave();

    std::vector<Ref<NewDailyGiftUI>> _dailyGiftUI;  // from the first day on
    Ref<Label> _timerText;
    Ref<SceneObject> _closeButton;
    Ref<SceneObject> anywhere;  // takes all taps while the popup is open by itself

    Ref<CustomScreen> popup;
    bool isClaiming = false, comesFromRun = false;

    static inline bool _dailyGiftPopupStarted = false;  // it has been open since the program began
};
