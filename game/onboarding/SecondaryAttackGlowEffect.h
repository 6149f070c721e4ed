// Highlights the special attack's gauge while a hint explains how to charge it.
#pragma once

#include "engine/Component.h"

class SecondaryAttackGlowEffect : public Component {
protected:
    void OnFrame() override;

private:
    Ref<SceneObject> GlowEffect;
    int value = 0;  // the hint's progress when last read
};
