// Lights up the gauge of the special attack while the player is told how to charge it.
#pragma once

#include "engine/Component.h"

class SecondaryAttackGlowEffect : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> GlowEffect;
    int value = 0;  // how far the hint was when it was last looked up
};
