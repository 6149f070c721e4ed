// A small wheel on the button that offers a free spin: it turns from time to time to be noticed.
#pragma once

#include "engine/Component.h"
#include "game/wheels/WheelSpin.h"

class CanvasGroup;

class SpinMenuAdSpinnerButton : public Component {
public:
    void StartSpinn();

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    Ref<SceneObject> SpinWheel;
    Ref<CanvasGroup> BlurImage;  // lies over it while it is fast
    int FullCirlces = 2;
    float LerpTime = 1.5f;  // seconds
    WheelSpin spin;
};
