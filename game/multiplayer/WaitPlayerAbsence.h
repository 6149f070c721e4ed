// The screen that counts the seconds for which an absent partner is waited for.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Label;

class WaitPlayerAbsence : public Component {
public:
    static bool IsShown();  // the countdowns of other screens wait meanwhile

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
