// Jumps between the talents until it stops on the new one. Until then, the menu stays on this page.
#pragma once

#include "engine/Component.h"

class Image;
class UITalentNew;

class TalentHightlighter : public Component {
public:
    static inline Ref<TalentHightlighter> Instance;

    bool IsAnimationStarted = false;
    void StartHighlightAnim(UITalentNew& target);

protected:
    void OnCreate() override;
    void OnDisable() override { SetRunning(false); }

private:
    void SetRunning(bool isRunning);
    Routine Run(Ref<UITalentNew> target);
    void MoveTo(const UITalentNew& tile);
    Routine Fade(float from, float to, float speed);

    Ref<Image> _highlighterImage;
    int _numberOfTimesToHighlightBeforeFinish = 15;  // jumps
    int _numberOfTimesToHighlight = 3;               // blinks on the chosen one
    float _maxHighlightAlpha = 0.8f;
    float _highlightSpeed = 10, _blinkSpeed = 5;  // fades per second
};
