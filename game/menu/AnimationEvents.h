// Sounds played by animation events.
#pragma once

#include "engine/Component.h"

class SoundEventFunction : public Component {
public:
    void Crate_Opening_Exposion();
    void OnEventSecundaryAttackBlinkSound();
};
