// The screen with the countdown during which an absent partner can still return.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Label;

class WaitPlayerAbsence : public Component {
public:
    static bool IsShown();  // other screens' countdowns are paused meanwhile

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    static inline Ref<WaitPlayerAbsence> Instance;

    float SecondToWait = 8;
    Ref<Label> CountText;
    Ref<class CanvasGroup> CanvasGroup;
    float _currentSeconds = 0;
};
