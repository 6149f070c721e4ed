// Sounds that clips ask for.
#pragma once

#include "engine/Component.h"

class SoundEventFunction : public Component {
public:
    void Crate_Opening_Exposion();
    void OnEventSecundaryAttackBlinkSound();
};
