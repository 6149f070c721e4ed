// Skips a cinematic if the player holds a finger on the screen; a circle shows the progress.
#pragma once

#include "engine/Component.h"

class CanvasGroup;
class Image;

class HoldToSkip : public Component {
protected:
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    int _holdToSkipTime = 1;  // seconds
    Ref<Image> _circleImage;
    Ref<CanvasGroup> group;

    float _elapsedTime = 0;
    bool isHeld = false;
};
