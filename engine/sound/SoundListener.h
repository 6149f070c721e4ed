// Positioned sounds are heard from its object; the most recently enabled listener counts.
#pragma once

#include "engine/Component.h"

class SoundListener : public Component {
protected:
    void OnEnable() override;
};
