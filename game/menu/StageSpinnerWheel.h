// The wheel of a chapter's stages, and what leads from it to the planets.
#pragma once

#include "engine/Component.h"

class Animator;

class MenuSpinnerWheelControler : public Component {
public:
    static inline Ref<MenuSpinnerWheelControler> Instance;

    Ref<Animator> MenuFadeAnimator;
    float MenuFadeOut = 0.35f;  // seconds until it is dark

protected:
    void OnCreate() override;
};

class StageSpinnerWheel : public Component {
public:
    void DelayFadeInAnimOnMenu();  // to the planet map

protected:
    void OnFrame() override;

private:
    Routine LoadMap();
};
