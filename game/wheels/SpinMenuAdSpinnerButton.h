// A small wheel on the button for a free spin; it turns now and then to attract attention.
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
    Ref<CanvasGroup> BlurImage;  // covers it at high speed
    int FullCirlces = 2;
    float LerpTime = 1.5f;  // seconds
    WheelSpin spin;
};
