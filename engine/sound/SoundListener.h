// Sounds on objects are heard from where this one is; the latest one counts.
#pragma once

#include "engine/Component.h"

class SoundListener : public Component {
protected:
    void OnEnable() override;
};
